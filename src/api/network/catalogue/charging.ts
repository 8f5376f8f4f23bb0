import { dialogs } from '../../../platform/dialogs';

/** On a bad line a payment takes a minute, in which people may close its popup and begin again. */
let isCharging = false;

export async function untilConfirmed<Confirmation>(
  payment: Promise<Confirmation>,
): Promise<Confirmation> {
  isCharging = true;
  try {
    return await payment;
  } finally {
    isCharging = false;
  }
}

/** Whether people have to wait with the next payment, which they are told. */
export function mustWaitToPay(): boolean {
  if (isCharging) {
    void dialogs.alert('A payment is still being processed. Please wait until it is confirmed.');
  }
  return isCharging;
}
