import { jobCommands } from '../../../api/network/catalogue/jobs';
import type { Id } from '../../../core/values';
import { visit } from '../visit';

/** Shows who else works on a job, as far as the office can be asked. */
export async function loadAdditionalDetails(jobID: Id = visit.jobID): Promise<void> {
  const row = document.getElementById('job_edit_additionalUsers_li');
  const names = row?.querySelector('dd');
  if (!row || !names) return;
  row.hidden = true;
  names.textContent = '';
  const reply = await jobCommands.fetchAdditionalAssignees(jobID).catch(() => undefined);
  if (!reply) return;
  const users = Object.values(reply.payload ?? {});
  names.textContent = users.map(({ name, userName }) => name || userName).join('\n') || 'None';
  row.hidden = false;
}
