import type { Id } from '../../core/values';
import { continiousSyncMethod } from '../continuous-send-back';
import { transactionError } from '../db/error-report';
import { addHistory } from '../db/job/history';
import { geo } from '../network/geo';

/** What can become of a job, as its history and the office number it. */
export const status = {
  ACCEPTED: 3,
  REJECTED: 6,
  CANCELED: 7,
  RESCHEDULE: 8,
  DELETED: 9,
} as const;

/**
 * Records what became of a job, and where as soon as the phone knows, for the office to hear of at
 * the next send-back.
 */
export function addJobHistory(jobID: Id, code: Id, note: string): void {
  record(jobID, code, note).catch(transactionError);
}

async function record(jobID: Id, code: Id, note: string): Promise<void> {
  const id = await addHistory.promise(jobID, code, note, '', '');
  if (geo.isSwitchedOff()) return;
  const point = await geo.getCoords.promise().catch(() => undefined);
  if (point) await addHistory.update(id, { ...point });
  await continiousSyncMethod();
}
