import type { ReactElement } from 'react';
import { TldrawUiIcon } from 'tldraw';

interface Props {
  icon: string;
  small?: boolean;
  invertIcon?: boolean;
  color?: string;
}

/**
 * An icon of the sketch's toolbars, with the square behind it that shows a chosen tool. Where the
 * icon shows a colour, it is paper.
 */
export function ToolbarIcon({ icon, ...look }: Props): ReactElement {
  return (
    <>
      <div className={`tlui-icon__backdrop${look.color ? ' sketch-paper' : ''}`} />
      <TldrawUiIcon icon={icon} label="" aria-hidden className="tlui-button__icon" {...look} />
    </>
  );
}
