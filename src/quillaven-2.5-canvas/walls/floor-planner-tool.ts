/*
 * Gathers the planner's tools as child states that begin with `wall-tool`. Switching between them
 * stays inside this parent, so the hinted shapes are cleared only when the planner as a whole is
 * left.
 */
import { StateNode, type TLStateNodeConstructor } from 'tldraw';
import { DoorTool, WindowTool } from './decoration-tools';
import { FloorPlannerEraserTool } from './eraser-tool';
import { IntersectTool } from './intersect-tool';
import { RulerTool } from './ruler-tool';
import { WallTool } from './wall-tool';

export class FloorPlannerTool extends StateNode {
  static override id = 'floor-planner';
  static override initial = 'wall-tool';
  static override children = (): TLStateNodeConstructor[] => [
    WallTool,
    FloorPlannerEraserTool,
    DoorTool,
    WindowTool,
    IntersectTool,
    RulerTool,
  ];

  override onExit(): void {
    this.editor.setHintingShapes([]);
  }
}
