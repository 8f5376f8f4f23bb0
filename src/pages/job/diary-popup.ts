import { tellFailure } from '../../api/network/catalogue/notices';
import type { Id } from '../../core/values';
import { on, pageObject } from '../../page-kit';
import { formloader } from '../form-loader';

/** What people may do with the job. Without a word on it, they may. */
interface Allowed {
  canOpen?: boolean;
  canEdit?: boolean;
  canComplete?: boolean;
  canArchive?: boolean;
}

/** Shows a job as the diary does, over the page. A tap on one of its forms shows what was handed in. */
export async function showInDiary(jobID: Id, allowed: Allowed = {}): Promise<void> {
  const diary = await pageObject('calendarPage');
  diary.openCalendarPopup('job', jobID, {
    ...allowed,
    onReady: (popup) => on(popup, 'click', '.calendarjobedit-select-form', openSubmittedForm),
  });
}

function openSubmittedForm(_event: Event, row: HTMLElement): void {
  const saveID = row.getAttribute('saveid') ?? 0;
  formloader.openSubmittedForm(saveID, { inPopup: true }).catch(tellFailure);
}
