/**
 * Called already, built later: `objects.formPayment.updateView?.(container)`. What arrives leaves this
 * file, and its callers their question mark.
 */
export interface ComingObjects {
  formPayment: { updateView?(container: HTMLElement): void };
}
