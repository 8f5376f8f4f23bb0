/*
 * Fills the bottom toolbar with one of two sets of tools, chosen by whether the editor is inside
 * the floor planner. The choice follows the editor's state and nothing is stored here, so changing
 * the tool by any route also swaps the set. The planner's set begins with the back tool, which
 * takes up select and so brings the drawing tools back.
 */
import type { ReactElement } from 'react';
import { TldrawUiMenuToolItem, useEditor, useValue } from 'tldraw';
import {
  FloorPlannerToolButton,
  ShapeToolButton,
  SubToolButton,
  ToolButton,
} from '../buttons/ToolButton';
import { ImageGalleryToolPopover, LegendToolPopover } from '../symbols';
import { ToolbarLabel } from './parts';

/** The tools at the bottom: for drawing, or for the plan of a building. */
export function BottomToolItems(): ReactElement {
  const editor = useEditor();
  // Also true in the states below the planner, such as floor-planner.wall-tool, so the set stays
  // while one of its tools is in hand.
  const isPlanning = useValue('is planning', () => editor.isIn('floor-planner'), [editor]);
  return isPlanning ? <FloorPlannerItems /> : <DrawingItems />;
}

const DrawingItems = (): ReactElement => (
  <>
    <ToolButton tool="draw" />
    <ToolButton tool="line" />
    <ShapeToolButton />
    <ToolButton tool="arrow" />
    <ToolButton tool="note" />
    <ToolButton tool="text" />
    <ImageGalleryToolPopover />
    <LegendToolPopover />
    <FloorPlannerToolButton />
    <TldrawUiMenuToolItem toolId="asset" />
  </>
);

/** Tools that belong together, under a label if they have one. */
const floorPlannerToolbarItems = [
  { tools: [<ToolButton key="back" tool="back" />] },
  {
    label: '',
    tools: [
      <SubToolButton key="wall" tool="floor-planner.wall-tool" />,
      <SubToolButton key="erase" tool="floor-planner.eraser-tool" />,
      <SubToolButton key="intersect" tool="floor-planner.intersect-tool" />,
      <div key="divider" className="tlui-button__tool_divider" />,
    ],
  },
  { tools: [<SubToolButton key="door" tool="floor-planner.door-tool" />] },
  { tools: [<SubToolButton key="window" tool="floor-planner.window-tool" />] },
];

/**
 * An absent label and an empty one differ: without a label the tools get a plain div, while ''
 * still gives the grouped layout and only leaves out the text. A group is keyed by its first tool,
 * so it needs at least one, with a key that no other group begins with.
 */
const FloorPlannerItems = (): ReactElement => (
  <>
    {floorPlannerToolbarItems.map(({ label, tools }) =>
      label === undefined ? (
        <div key={tools[0]?.key}>{tools}</div>
      ) : (
        <div key={tools[0]?.key} className="toolbar-item-description">
          {label && <ToolbarLabel>{label}</ToolbarLabel>}
          <div className="toolbar-item-grouped">{tools}</div>
        </div>
      ),
    )}
  </>
);
