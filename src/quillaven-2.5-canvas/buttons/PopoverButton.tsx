/*
 * Joins a toolbar button to a popover, which the kit opens and closes from the trigger. One name
 * serves both for screen readers, and falls back to the title.
 */
import type { ReactElement, ReactNode } from 'react';
import { TldrawUiButton, TldrawUiPopover, TldrawUiPopoverTrigger } from 'tldraw';
import { NamedPopoverContent } from './names';
import { ToolbarIcon } from './ToolbarIcon';

interface Props {
  id: string;
  title: string;
  /** What screen readers say, where the title doesn't tell it. */
  name?: string;
  icon: string;
  /**
   * Tints the button and its icon, and also gives the icon's backdrop and the popover's content
   * the sketch-paper class. Without it, none of these is set.
   */
  color?: string;
  side?: 'top' | 'bottom';
  disabled?: boolean;
  children: ReactNode;
}

/** A button of the toolbars that opens a popover. */
export const PopoverButton = ({
  id,
  title,
  name = title,
  icon,
  color,
  side = 'top',
  disabled,
  children,
}: Props): ReactElement => (
  <TldrawUiPopover id={id}>
    <TldrawUiPopoverTrigger>
      <TldrawUiButton
        title={title}
        disabled={disabled}
        aria-label={name}
        type="tool"
        data-testid="mobile-styles.button"
        style={{ color }}
      >
        <ToolbarIcon icon={icon} color={color} />
      </TldrawUiButton>
    </TldrawUiPopoverTrigger>
    <NamedPopoverContent name={name} side={side} className={color && 'sketch-paper'}>
      {children}
    </NamedPopoverContent>
  </TldrawUiPopover>
);
