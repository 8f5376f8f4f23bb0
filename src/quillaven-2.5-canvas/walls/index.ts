import type { Editor, TLAnyShapeUtilConstructor, TLStateNodeConstructor } from 'tldraw';

export const wallShapeUtils: TLAnyShapeUtilConstructor[] = [];

export const wallTools: TLStateNodeConstructor[] = [];

export function installWalls(_editor: Editor): void {}
