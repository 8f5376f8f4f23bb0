import { tellFailure } from '../../api/network/catalogue/notices';
import { on, pageToShow } from '../../page-kit';
import { accept } from './actions/accept';
import { edit } from './actions/edit';
import { email } from './actions/email';
import { archive, reject } from './actions/give-back';
import { reschedule } from './actions/reschedule';
import type { JobRow } from './rows';
import { jobs } from './state';

type RowAction = (link: HTMLElement) => void;

/** For a link whose `key` leads to its job in the list. */
const ofRow =
  (act: (job: JobRow) => unknown): RowAction =>
  async (link) => {
    const job = jobs.list[link.getAttribute('key') ?? ''];
    try {
      if (job) await act(job);
    } catch (failure) {
      // Without a failure people have been told already.
      tellFailure(failure);
    }
  };

/** What people do with a job after a swipe. Other lists of jobs offer the same. */
export const swipe = {
  edit: ofRow(edit),
  accept: ofRow(accept),
  email,
  reject: ofRow(reject),
  schedule: ofRow(reschedule),
  delete: ofRow(archive),
};

export function bindRowActions(content: HTMLElement): void {
  const actions: Record<string, RowAction> = {
    'job-edit': swipe.edit,
    'job-taxi-accept': swipe.accept,
    'job-sms': async (link) => (await pageToShow('invoicelistPage')).smsModal(link),
    'job-email': swipe.email,
    'job-reject': swipe.reject,
    'job-reschedule': swipe.schedule,
    'job-delete': swipe.delete,
  };
  for (const [name, act] of Object.entries(actions)) {
    on(content, 'click', `.${name}`, (_event, link) => act(link));
  }
}
