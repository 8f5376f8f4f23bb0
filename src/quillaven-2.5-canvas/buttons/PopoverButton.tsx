import type { ReactElement, ReactNode } from 'react';
import {
  TldrawUiButton,
  TldrawUiPopover,
  TldrawUiPopoverContent,
  TldrawUiPopoverTrigger,
} from 'tldraw';
import { ToolbarIcon } from './ToolbarIcon';

interface Props {
  id: string;
  title: string;
  icon: string;
  color?: string;
  side?: 'top' | 'bottom';
  disabled?: boolean;
  children: ReactNode;
}

/** A button of the toolbars that opens a popover. */
export const PopoverButton = ({
  id,
  title,
  icon,
  color,
  side = 'top',
  disabled,
  children,
}: Props): ReactElement => (
  <TldrawUiPopover id={id}>
    <TldrawUiPopoverTrigger>
      <TldrawUiButton
        {...{ title, disabled }}
        type="tool"
        data-testid="mobile-styles.button"
        style={{ color }}
      >
        <ToolbarIcon icon={icon} color={color} />
      </TldrawUiButton>
    </TldrawUiPopoverTrigger>
    <TldrawUiPopoverContent side={side}>{children}</TldrawUiPopoverContent>
  </TldrawUiPopover>
);
