import { databaseErrorCodes } from './database/types';

/** Its text is for the person at the device. */
export class DeviceFullError extends Error {
  override name = 'DeviceFullError';
  readonly code = databaseErrorCodes.noRoom;
  constructor() {
    super('There is no room left on this device. Delete what you no longer need and try again.');
  }
}

export const isQuotaExceeded = (error: unknown): boolean =>
  error instanceof DOMException && error.name === 'QuotaExceededError';

/** Passes a failure of the browser's storage on: as a `DeviceFullError` when that is what it means. */
export function tellFull(error: unknown): never {
  throw isQuotaExceeded(error) ? new DeviceFullError() : error;
}
