import type { Opening } from '../../api/formsync/opening';
import type { RepeatIndex } from '../types';

/** A report in the making, for fields that have more to show than a text. */
export interface Report {
  /** The form that it is about. */
  opening: Opening;
  /** How long its pictures are needed. */
  until: AbortSignal;
  /** Those that are still being looked for or made. */
  pictures: Promise<void>[];
  /** Fills in what is marked inside an element, with the answers at an index. */
  processElements(container: HTMLElement, repeatIndex?: RepeatIndex): void;
}
