/*
 * Carries out what people do with a quote in the list. A change of status is confirmed first, then
 * sent to the server, and only a truthy answer from `ask` repaints the row, which isn't fetched
 * again. An expired quote takes a longer way: its new date must reach the server before it is
 * reopened, so the reopening is passed along as a callback.
 */
import { accountCommands } from '../../../api/network/catalogue/accounts';
import { rewriteTime } from '../../../core/read-time';
import type { Id } from '../../../core/values';
import { find, GLOBAL_TOAST } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { closeDialogPopup, showDialogPopup } from '../../../shell/popups/dialog-popup';
import { ask } from '../ask';
import { openLinkedJob } from '../linked-job';
import { dataOf, rowOf, showStatus, statusText } from './document-row';
import { type Tag, tags } from './rows';

/** `success` runs once the server has the new date. */
export function changeExpiryDate(id: Id, success: () => unknown): void {
  const dialog = {
    title: 'Change Expiry Date',
    sendText: 'Change Date',
    elements: [{ type: 'date', name: 'date', title: 'New Date' } as const],
  };
  showDialogPopup(dialog, async ({ date }) => {
    // Returns before the dialog is closed, so people can still enter a date.
    if (!date) {
      void dialogs.alert('Please enter a date.', 'Error');
      return;
    }
    closeDialogPopup();
    // The phone's own pickers leave the field with another text than the page's.
    const day = rewriteTime('Y-m-d', String(date));
    if (!(await ask(accountCommands.invoice.changeDueDate, id, day))) return;
    GLOBAL_TOAST.show('Successfully changed Quote Expiry Date.');
    await success();
  });
}

export async function openQuote(link: HTMLElement): Promise<void> {
  const question = 'This will move Quote to Open Status. Are you sure?';
  if ((await dialogs.confirm(question)) !== 1) return;
  const { id } = dataOf(link);
  const reopen = async (): Promise<void> => {
    if (await ask(accountCommands.invoice.open, id)) showMoved(link, tags.open);
  };
  // The shown text tells whether the quote has expired, so it must match `tags.expired.text`
  // exactly. On this path the promise settles once the dialog is up, not when the quote is open.
  if (statusText(link) === tags.expired.text) changeExpiryDate(id, reopen);
  else await reopen();
}

export async function lostQuote(link: HTMLElement): Promise<void> {
  const question = 'This will move Quote to Lost Status. Are you sure?';
  if ((await dialogs.confirm(question)) !== 1) return;
  if (await ask(accountCommands.invoice.cancel, dataOf(link).id)) showMoved(link, tags.lost);
}

/**
 * The button for the state just reached is hidden and the other one shown. Tags are compared as
 * objects, so pass `tags.lost` or `tags.open` themselves, not copies.
 */
function showMoved(link: HTMLElement, tag: Tag): void {
  showStatus(link, tag);
  find(rowOf(link), '.quote-lost').hidden = tag === tags.lost;
  find(rowOf(link), '.quote-open').hidden = tag === tags.open;
}

export function job(link: HTMLElement): Promise<void> {
  const { id, number } = dataOf(link);
  return openLinkedJob(id, number);
}
