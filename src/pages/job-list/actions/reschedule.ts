/*
 * Asks for a new date and time of a job and sends them to the server. `send` checks and rewrites
 * what the fields hold; once it succeeds, `follow` notes the move in the job's history and stores
 * the new moment on the device. Meanwhile a change handler keeps the weekday beside the date up to
 * date.
 */
import { updateEx } from '../../../api/db/job/write-jobs';
import { addJobHistory, status } from '../../../api/job/status-change';
import { jobCommands } from '../../../api/network/catalogue/jobs';
import { date } from '../../../core/dates';
import { readTime, rewriteTime } from '../../../core/read-time';
import { find, on } from '../../../page-kit';
import type { JobRow } from '../rows';
import { reasonField, tellOffice } from './tell-office';

/** Moves a job to another time. The weekday is told in these date letters. */
export function reschedule({ jobID }: Pick<JobRow, 'jobID'>, weekday = 'l'): void {
  const dialog = {
    title: 'Reschedule Job',
    sendText: 'Reschedule',
    elements: [
      { type: 'date', name: 'date', title: 'New Date' } as const,
      { type: 'label', id: 'reschedule-day', title: 'Day', text: '' } as const,
      { type: 'time', name: 'time', title: 'New Time' } as const,
      reasonField('Reasons for Reschedule', 'Optional', 300),
    ],
  };
  const { element } = tellOffice(dialog, {
    async send({ date, time, reason }) {
      // Thrown before anything is sent: the dialog stays open, so the worker can fill in what is
      // lacking.
      if (!date) throw new Error('Please enter a date.');
      if (!time) throw new Error('Please enter a time.');
      // The phone's own pickers leave the fields with other texts than the page's.
      const day = rewriteTime('Y-m-d', date);
      const hour = rewriteTime('H:i', time);
      await jobCommands.rescheduleJob.promise(jobID, { date: day, time: hour, reason });
    },
    done: 'Job has been rescheduled successfully.',
    follow({ reason, ...picked }) {
      const dueDate = Number(readTime(`${picked.date} ${picked.time}`));
      const inWords = date('d M Y h:ia', dueDate);
      const note = `Job has been rescheduled to ${inWords}. Reason: ${reason}`;
      addJobHistory(jobID, status.RESCHEDULE, note);
      // The device keeps the moment as text, so the number is turned into a string.
      return updateEx(jobID, { dueDate: String(dueDate) });
    },
  });
  // Bound to the dialog's own element. With the weekday letter "l", 2024-03-05 shows "Tuesday";
  // with "D" it would be "Tue".
  on(element, 'change', '[name=date]', (_event, field) => {
    const { value } = field as HTMLInputElement;
    find(element, '#reschedule-day').textContent = rewriteTime(weekday, value);
  });
}
