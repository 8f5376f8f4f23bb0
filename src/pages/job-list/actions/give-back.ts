/*
 * Two ways for a worker to part with a job, both asking for a reason through `tellOffice`. That
 * sends the answers first and runs `follow` only if the server took them, so a refused job stays
 * as it was on the device.
 */
import { NOBODY } from '../../../api/db/job/job-row';
import { close, updateEx } from '../../../api/db/job/write-jobs';
import { addJobHistory, status } from '../../../api/job/status-change';
import { jobCommands } from '../../../api/network/catalogue/jobs';
import type { JobRow } from '../rows';
import { reasonField, tellOffice } from './tell-office';

/** Gives a job back to whoever dispatches. */
export function reject({ jobID }: JobRow): void {
  const dialog = {
    title: 'Reject Job',
    titleHTML: 'Job will be unassigned and can be reassigned by job dispatcher',
    sendText: 'Reject Job',
    elements: [reasonField('Reasons for Rejection')],
  };
  tellOffice(dialog, {
    send: (answers) => jobCommands.rejectJob.promise(jobID, answers),
    done: 'Job has been unassigned now.',
    // An empty reason has become "No reason provided." by the time it gets here.
    follow({ reason }) {
      addJobHistory(jobID, status.REJECTED, `Job has been rejected by user. Reason: ${reason}`);
      // The promise is returned so that `tellOffice` waits for the write before it refreshes the
      // list, and reports its failure.
      return updateEx(jobID, { assignedTo: NOBODY });
    },
  });
}

/** Takes a job out of the company's work, and off the device with its forms. */
export function archive({ jobID }: JobRow): void {
  const dialog = {
    title: 'Archive Job',
    titleHTML: 'Job will be archived.',
    sendText: 'Archive Job',
    elements: [reasonField('Reasons for archiving job.')],
  };
  tellOffice(dialog, {
    send: (answers) => jobCommands.deleteJob.promise(jobID, answers),
    done: 'Job has been archived.',
    follow({ reason }) {
      addJobHistory(jobID, status.DELETED, `Job has been archived by user. Reason: ${reason}`);
      // Returned for the same reason: the list is to be read again only after the job has gone.
      return close.promise(jobID);
    },
  });
}
