/*
 * Opens the job editor from a row of the job list. The row gives only the ID; the job is fetched
 * anew from the server, and `takeSavedJob` goes along for the editor's save.
 */
import { diaryAlert } from '../../../api/network/catalogue/notices';
import { schedulerCommands } from '../../../api/network/catalogue/scheduler';
import type { Failure } from '../../../api/network/gateway';
import { activePage, pageObject } from '../../../page-kit';
import { editorData } from '../../job-editor/fetched-job';
import { takeSavedJob } from '../refresh';
import type { JobRow } from '../rows';

/** Opens the job editor on a job as the office has it now. */
export async function edit({ jobID }: JobRow): Promise<void> {
  // Remembered before the waits: a reply that comes after this page was left opens nothing.
  const from = activePage();
  const editor = await pageObject('jobnewPage').catch(() => undefined);
  if (!editor) return;
  const reply = await schedulerCommands.getJobDetails
    .promise('job', jobID)
    .catch((failure: Failure) => diaryAlert(failure));
  if (reply && !from?.signal.aborted)
    editor.openModal(jobID, editorData(reply.data), 'job', takeSavedJob);
}
