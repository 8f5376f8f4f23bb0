/*
 * Lets the worker choose which of the job's web forms an email is about, and sends it through the
 * office. The chips in the composer are the record of that choice: they are made from the job's
 * forms, taken off by a tap, and read back from their inputs on sending. Once the office has
 * replied, its dates are written straight into the list on the job screen.
 */
import { jobCommands } from '../../../api/network/catalogue/jobs';
import { attrEncode } from '../../../core/text';
import { type Id, isSetId } from '../../../core/values';
import { find, on } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { writeEmail } from '../../../shell/messages/write-email';
import { addTag } from '../../../shell/templates';
import { canEmail } from '../can-email';
import { type OpenJob, visit } from '../visit';

/** Writes to the client, who is to look at the job's forms on the web. */
export function emailWebFormModal(): void {
  // Both are taken when the composer opens, so the mail still belongs to this job if another is
  // opened meanwhile.
  const { job, jobID } = visit;
  if (!job || !canEmail()) return;
  const chips = Object.values(job.webForms)
    .map((formID) => addTag(formID, titleOf(formID), 'webforms'))
    .join('');
  const { element } = writeEmail({
    to: job.primaryContactEmail ?? '',
    subject: attrEncode(`Job ${job.title}`),
    message: messageAbout(job),
    async send({ to, subject, content }) {
      const list = find(element, '.email-web-forms');
      const formIDs = [...list.querySelectorAll('input')].map(({ value }) => value);
      if (formIDs.length === 0) {
        // Puts back the full set, since a removed chip cannot be added again singly. Returning
        // false keeps the composer open.
        list.innerHTML = chips;
        void dialogs.alert('No webforms selected.');
        return false;
      }
      const sending = jobCommands.emailWebFormsPromise(jobID, formIDs, to, subject, content);
      // A refusal throws here, so no dates are written and the composer stays open for another
      // try.
      const { emailDates } = await sending;
      showDates(emailDates);
      return true;
    },
  });
  const row = `<div class="composer-row"><span>Webforms</span><div class="email-web-forms">${chips}</div></div>`;
  find(element, '#emailpopupTo').closest('.composer-row')?.insertAdjacentHTML('afterend', row);
  // The handler sits on the composer rather than on the chips, so it also serves those that are
  // put back later.
  on(element, 'click', '.chip-delete', (_event, mark) => mark.closest('.chip')?.remove());
}

/** Forms that the worker may not fill in are known only to the list on screen. */
const titleOf = (formID: Id): string =>
  visit.forms[`_${formID}`]?.title || titleInList(formID)?.textContent || String(formID);

const titleInList = (formID: Id): HTMLElement | null =>
  document.getElementById(`jobedit-form-title-${formID}`);

function messageAbout({ companyName, title, orderNumber }: OpenJob): string {
  const greeting = companyName ? `Hi ${companyName},` : 'Hi,';
  const subject = isSetId(orderNumber) ? `${title} #${orderNumber}` : title;
  const text = `Please find the web forms below for ${subject} for viewing.`;
  // Names are escaped before the breaks are added, so "Acme & <b>Sons" reads as typed while the
  // breaks remain markup.
  return `${attrEncode(greeting)}<br><br>${attrEncode(text)}<br>`;
}

function showDates(emailDates: Record<string, { formatted: string }> = {}): void {
  for (const [formID, { formatted }] of Object.entries(emailDates)) {
    // A form without a row on screen is skipped.
    const line = titleInList(formID)?.parentElement?.querySelector('.jobedit-last-emailed');
    if (line) line.textContent = `Last Emailed: ${formatted}`;
  }
}
