import { DeviceFullError } from '../../platform/device-full';
import { dialogs } from '../../platform/dialogs';
import { tellFullDevice } from '../base/full-device';
import { log_error } from '../base/log-error';

const reported = new WeakSet<object>();

/** Tells the worker and the company's error log of a failure: once, however many callers it reaches. */
export function transactionError(error: unknown): void {
  const isRecord = typeof error === 'object' && error !== null;
  if (isRecord && reported.has(error)) return;
  if (isRecord) reported.add(error);

  log_error(error);
  const message = isRecord && 'message' in error && error.message;
  if (error instanceof DeviceFullError) void tellFullDevice();
  else if (message) void dialogs.alert(`Database Error: ${message}`);
  else window.alert(error);
}

/** Tells of a failure and passes it on, for work that not every caller waits for. */
export async function withReport<Result>(work: Promise<Result>): Promise<Result> {
  try {
    return await work;
  } catch (error) {
    transactionError(error);
    throw error;
  }
}
