/*
 * Wraps an icon in a small button, with the title as tooltip and as label for screen readers,
 * since the icon shows no text.
 */
import type { ReactElement } from 'react';
import { TldrawUiButton } from 'tldraw';
import { ToolbarIcon } from '../../buttons/ToolbarIcon';

interface Props {
  icon: string;
  title: string;
  onClick?(): void;
}

/** A button in the header of a panel. */
export const SmallButton = ({ icon, title, onClick }: Props): ReactElement => (
  <TldrawUiButton
    type="icon"
    className="small-button"
    title={title}
    onClick={onClick}
    aria-label={title}
  >
    <ToolbarIcon icon={icon} />
  </TldrawUiButton>
);
