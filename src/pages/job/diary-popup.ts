import { tellFailure } from '../../api/network/catalogue/notices';
import { type Id, isSetId } from '../../core/values';
import { on, pageToShow } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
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
  const diary = await pageToShow('calendarPage');
  diary.openCalendarPopup('job', jobID, {
    ...allowed,
    onReady: showSubmittedOnTap,
  });
}

/** Opens the forms in the popup that have been handed in. Those of a completed job can only be read. */
export function showSubmittedOnTap(popup: HTMLElement, isCompleted: boolean): void {
  on(popup, 'click', '.calendarjobedit-select-form', (_event, row) => {
    const saveID = row.getAttribute('saveid');
    if (isSetId(saveID)) {
      const options = { inPopup: true, readOnly: isCompleted };
      formloader.openSubmittedForm(saveID, options).catch(tellFailure);
    } else void dialogs.alert('This form has not been handed in.', 'Job');
  });
}
