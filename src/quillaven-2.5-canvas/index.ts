export { FormSketch, type FormSketchProps } from './FormSketch';
export type { FormSketchInterface } from './interface';
