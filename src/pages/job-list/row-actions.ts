import { find, on, type Page, pageObject, tellComesLater } from '../../page-kit';

type RowAction = (link: HTMLElement) => void;

/** What people do with a job after a swipe. They find it in `joblistPage.list` by the link's `key`. */
export const swipe: Record<
  'edit' | 'accept' | 'email' | 'reject' | 'schedule' | 'delete',
  RowAction
> = {
  edit: tellComesLater,
  accept: tellComesLater,
  email: tellComesLater,
  reject: tellComesLater,
  schedule: tellComesLater,
  delete: tellComesLater,
};

export function bindRowActions({ element }: Page): void {
  const content = find(element, '#joblistPage_content');
  const actions: Record<string, RowAction> = {
    'job-edit': swipe.edit,
    'job-taxi-accept': swipe.accept,
    'job-sms': async (link) => (await pageObject('invoicelistPage')).smsModal(link),
    'job-email': swipe.email,
    'job-reject': swipe.reject,
    'job-reschedule': swipe.schedule,
    'job-delete': swipe.delete,
  };
  for (const [name, act] of Object.entries(actions)) {
    on(content, 'click', `.${name}`, (_event, link) => act(link));
  }
}
