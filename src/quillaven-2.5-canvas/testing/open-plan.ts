/** Opens a sketch in a test, with a finger for its canvas. */
import type { Editor, TLPointerEventInfo } from 'tldraw';
import { vi } from 'vitest';
import type { FormSketchInterface, FormSketchProps } from '..';
import type { ProxyShape } from '../walls/decorations';
import { isProxy } from '../walls/decorations';
import { isWall, type WallShape } from '../walls/wall';
import { openSketch } from './open-sketch';

type Place = [x: number, y: number];

/** Touches the canvas at points of the page. */
export interface Finger {
  down(place: Place, info?: Partial<TLPointerEventInfo>): void;
  move(place: Place): void;
  up(place: Place): void;
  tap(...places: Place[]): void;
  drag(from: Place, ...way: Place[]): void;
  /** Takes hold of a point of the selected wall. */
  onHandle(key: string): void;
}

export interface Plan {
  editor: Editor;
  sketch: FormSketchInterface;
  finger: Finger;
  walls(): WallShape[];
  /** The only wall. */
  wall(): WallShape;
  proxies(): ProxyShape[];
}

export async function openPlan(options: FormSketchProps = {}): Promise<Plan> {
  const { sketch, editor } = await openSketch(options);
  // The bars around the sheet come one after the other, and move it.
  await vi.waitUntil(() => document.querySelector('.sketch-quick-row') && isMeasured(editor));
  // Each measuring of the window would bring the camera back to the sheet.
  const { constraints } = editor.getCameraOptions();
  if (constraints) {
    const free = { behavior: 'free', baseZoom: 'default' } as const;
    editor.setCameraOptions({ constraints: { ...constraints, ...free } });
  }
  // One unit of the page is a pixel.
  editor.setCamera({ x: 0, y: 0, z: 1 });
  const shapes = () => editor.getCurrentPageShapes();
  const walls = (): WallShape[] => shapes().filter(isWall);
  return {
    editor,
    sketch,
    finger: fingerOn(editor),
    walls,
    wall: () => walls()[0] as WallShape,
    proxies: () => shapes().filter(isProxy),
  };
}

const isMeasured = (editor: Editor): boolean => {
  const canvas = document.querySelector('.tl-canvas')?.getBoundingClientRect();
  return canvas?.height === editor.getViewportScreenBounds().height;
};

function fingerOn(editor: Editor): Finger {
  const tell = (name: string, [x, y]: Place, info: object = {}): void => {
    editor.dispatch({
      type: 'pointer',
      target: 'canvas',
      name,
      point: editor.pageToScreen({ x, y }),
      pointerId: 1,
      button: 0,
      isPen: false,
      shiftKey: false,
      altKey: false,
      ctrlKey: false,
      metaKey: false,
      accelKey: false,
      ...info,
    } as TLPointerEventInfo);
    // Moves wait for the next frame, or for any other event.
    editor.dispatch({ type: 'misc', name: 'tick', elapsed: 0 });
  };
  const finger: Finger = {
    down: (place, info) => tell('pointer_down', place, info),
    move: (place) => tell('pointer_move', place),
    up: (place) => tell('pointer_up', place),
    tap(...places) {
      for (const place of places) {
        finger.down(place);
        finger.up(place);
        editor.cancelDoubleClick();
      }
    },
    drag(from, ...way) {
      finger.down(from);
      for (const place of way) finger.move(place);
      finger.up(way.at(-1) ?? from);
      editor.cancelDoubleClick();
    },
    onHandle(key) {
      const shape = editor.getOnlySelectedShape();
      const handle = shape && editor.getShapeHandles(shape)?.find(({ id }) => id === key);
      if (!shape || !handle) throw new Error(`No handle ${key}`);
      const { x, y } = editor.getShapePageTransform(shape).applyToPoint(handle);
      finger.down([x, y], { target: 'handle', shape, handle } as Partial<TLPointerEventInfo>);
    },
  };
  return finger;
}
