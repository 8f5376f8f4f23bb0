import type { ReactElement, ReactNode } from 'react';
import { TldrawUiPopover, TldrawUiPopoverTrigger, useIsToolSelected, useTools } from 'tldraw';
import { NamedPopoverContent } from './names';
import { buttonProps, SketchToolbarButton } from './SketchToolbarButton';

interface Props {
  id: string;
  /** What screen readers call the tool and its popover. */
  name: string;
  side: 'top' | 'bottom' | 'left' | 'right';
  tool: string;
  content: ReactNode;
}

/** The button of a tool whose popover stays open as long as the tool is the current one. */
export function ToolPopoverButton({ id, name, side, tool, content }: Props): ReactElement | null {
  const item = useTools()[tool];
  const isSelected = useIsToolSelected(item);
  if (!item) return null;
  return (
    <TldrawUiPopover id={id} open={isSelected}>
      <TldrawUiPopoverTrigger>
        <SketchToolbarButton {...buttonProps(item)} name={name} isSelected={isSelected} />
      </TldrawUiPopoverTrigger>
      <NamedPopoverContent name={name} side={side}>
        {content}
      </NamedPopoverContent>
    </TldrawUiPopover>
  );
}
