export { drawnPages, type SketchDocument } from './document';
export { FormSketch, type FormSketchProps } from './FormSketch';
export type { FormSketchInterface } from './interface';
export { sketchGuidedTour } from './menus/guided-tour';
export type { ImportedImage } from './photos';
export { UnreadableSketch } from './UnreadableSketch';
