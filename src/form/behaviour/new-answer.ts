import { feedPayments } from '../fields/formPayment/price';
import { openForm } from '../open-form';
import type { Instance } from '../types';

export interface Told {
  /** What the company's rules compare; undefined when none are to run. */
  rules: unknown;
  /** A price, for the payments that take theirs from this element. */
  payments?: unknown;
}

/**
 * What follows when an instance has a new answer: sums are done again, rules run, payments get their
 * price and labels show it. Call it once the answer is stored.
 */
export function tellNewAnswer({ id, repeatedCount }: Instance, { rules, payments }: Told): void {
  openForm.objects.formCalculate.handle(id, repeatedCount);
  if (rules !== undefined) openForm.eventV1?.handleEvent(rules, id, repeatedCount);
  if (payments !== undefined) feedPayments(id, repeatedCount, payments);
  openForm.labelEmitter.emit(id, repeatedCount);
}
