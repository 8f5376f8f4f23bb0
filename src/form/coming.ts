/**
 * Called already, built later: `objects.formPayment.updateView?.(container)`. What arrives leaves this
 * file, and its callers their question mark.
 */
export interface ComingObjects {
  formCRMLocation: { setData?(container: HTMLElement, location: object): void };
  formPayment: { updateView?(container: HTMLElement): void };
}
