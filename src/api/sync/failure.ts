import { DatabaseError, databaseErrorCodes } from '../../platform/database/types';
import { DeviceFullError } from '../../platform/device-full';
import { dialogs } from '../../platform/dialogs';
import { tellFullDevice } from '../base/full-device';
import { log_error } from '../base/log-error';
import { destroy } from '../db/layout/destroy';
import { logOut } from '../network/log-out';
import { state } from '../sync-state/sync-state';
import { eventTypes } from './event-types';
import { tellEnd } from './run';

/** Until the device is cleared, other steps fail for the same reason. */
let isClearing = false;

/**
 * Takes the failure of a step. The worker hears of a full device; a database that can't run the app's
 * statements is cleared, and the worker signs in anew; any other failure is thrown on in its own words.
 */
export function error(failure?: unknown): void {
  state.inSync = false;
  if (failure instanceof DeviceFullError) {
    void tellFullDevice(state.async);
  } else if (failure instanceof DatabaseError && failure.code === databaseErrorCodes.statement) {
    void clearDevice(failure);
  } else {
    throw new Error(textOf(failure), { cause: failure });
  }
}

/** For steps that nobody waits for. */
export function reportFailure(
  failure: unknown,
  report: (thrown: unknown) => void = log_error,
): void {
  try {
    error(failure);
  } catch (thrown) {
    report(thrown);
  }
}

async function clearDevice(failure: DatabaseError): Promise<void> {
  log_error(failure);
  if (isClearing) return;
  isClearing = true;
  logOut();
  tellEnd(eventTypes.CANCELLED, {});
  await destroy.promise().catch(log_error);
  isClearing = false;
  void dialogs.alert('Signed out due to database error - please sign in again.');
  window.indexPage?.open();
}

/** Failures are errors, the gateway's records or plain texts. */
function textOf(failure: unknown): string {
  const { message, msg } = Object(failure);
  const text: unknown = message ?? msg ?? failure ?? 'Error.';
  return typeof text === 'object' ? JSON.stringify(text) : String(text);
}
