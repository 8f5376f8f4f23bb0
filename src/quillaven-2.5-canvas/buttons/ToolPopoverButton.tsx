import type { ReactElement, ReactNode } from 'react';
import {
  TldrawUiPopover,
  TldrawUiPopoverContent,
  TldrawUiPopoverTrigger,
  useIsToolSelected,
  useTools,
} from 'tldraw';
import { buttonProps, SketchToolbarButton } from './SketchToolbarButton';

interface Props {
  id: string;
  side: 'top' | 'bottom' | 'left' | 'right';
  tool: string;
  content: ReactNode;
}

/** The button of a tool whose popover stays open as long as the tool is the current one. */
export function ToolPopoverButton({ id, side, tool, content }: Props): ReactElement | null {
  const item = useTools()[tool];
  const isSelected = useIsToolSelected(item);
  if (!item) return null;
  return (
    <TldrawUiPopover id={id} open={isSelected}>
      <TldrawUiPopoverTrigger>
        <SketchToolbarButton {...buttonProps(item)} isSelected={isSelected} />
      </TldrawUiPopoverTrigger>
      <TldrawUiPopoverContent side={side}>{content}</TldrawUiPopoverContent>
    </TldrawUiPopover>
  );
}
