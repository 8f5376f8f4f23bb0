import { forwardRef, type ReactElement } from 'react';
import {
  GeoShapeGeoStyle,
  useEditor,
  useIsToolSelected,
  useRelevantStyles,
  useTools,
  useValue,
} from 'tldraw';
import { buttonProps, SketchToolbarButton } from './SketchToolbarButton';

/** The button of a tool. */
export const ToolButton = forwardRef<HTMLDivElement, { tool: string }>(function ToolButton(
  { tool },
  ref,
): ReactElement | null {
  const item = useTools()[tool];
  const isSelected = useIsToolSelected(item);
  if (!item) return null;
  return (
    <div ref={ref}>
      <SketchToolbarButton {...buttonProps(item)} isSelected={isSelected} />
    </div>
  );
});

/** The button of a tool inside the floor planner, named by its path. */
export function SubToolButton({ tool }: { tool: string }): ReactElement | null {
  const editor = useEditor();
  const item = useTools()[tool];
  const isSelected = useValue('is in the tool', () => editor.isIn(tool), [editor, tool]);
  return item ? <SketchToolbarButton {...buttonProps(item)} isSelected={isSelected} /> : null;
}

/** Stands for the kind of shape that is drawn next. */
export function ShapeToolButton(): ReactElement {
  const geo = useRelevantStyles()?.getAsKnownValue(GeoShapeGeoStyle);
  return <ToolButton tool={geo ?? 'rectangle'} />;
}

export const FloorPlannerToolButton = (): ReactElement => <ToolButton tool="floor-planner" />;
