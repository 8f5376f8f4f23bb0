import type { Id } from '../core/values';
import type { RepeatIndex } from './types';

/**
 * Called already, built later: `objects.formPayment.updateView?.(container)`. What arrives leaves this
 * file, and its callers their question mark.
 */
export interface ComingObjects {
  formCRMLocation: { setData?(container: HTMLElement, location: object): void };
  /** Shows an entry of a repeatable block. */
  formRepeatable: { changePage?(id: Id, repeatIndex: RepeatIndex, entry: RepeatIndex): void };
  formPayment: { updateView?(container: HTMLElement): void };
}

/** Called with the node that was tapped. */
interface NodeAction {
  exec(node: HTMLElement): unknown;
}

export interface ComingEvents {
  formRow: { repeat?: NodeAction };
  formRepeatable: { next?: NodeAction; back?: NodeAction };
}
