/** The drawing with layers. Loading it puts it into `quillaven`. */
import { quillaven } from '../namespace';
import { Canvas } from './engine';
import { value } from './value';
import './canvas.css';

Object.assign(quillaven, { canvas: Canvas, helper: { value } });

export { Canvas };
