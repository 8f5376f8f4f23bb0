/** The finished reports of a form that has been handed in. The server keeps them as PDFs. */

import { log_error } from '../../../api/base/log-error';
import { tellNoDownload } from '../../../api/file/open-online';
import { promiseDownloadPDF } from '../../../api/file/report';
import { type FormReport, formCommands } from '../../../api/network/catalogue/forms';
import { errorAlert } from '../../../api/network/catalogue/notices';
import { find } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { printer } from '../../../platform/printer';
import { writeEmail } from '../../../shell/messages/write-email';
import { closeDialogPopup, showDialogPopup } from '../../../shell/popups/dialog-popup';
import { openDocument } from '../../documents/open-document';
import tReportRow from './tReportRow.hbs';

/** What a swipe over such a form offers; each reads the form's id from the action. */
export const submittedReports = {
  async emailSubmittedForm({ dataset }: HTMLElement): Promise<void> {
    const id = dataset.id ?? '';
    const reports = await reportsOf(id);
    if (!reports) return;
    const { element } = writeEmail({
      subject: 'Your Report',
      send: ({ to, toExtra, subject, content, bcc }) => {
        const { value: report } = find<HTMLSelectElement>(element, '#emailpopupReport');
        const { promise: send } = formCommands.sendSubmittedReportEmail;
        return send(id, to, toExtra, subject, content, bcc, report);
      },
    });
    find(element, '#li_email_message').insertAdjacentHTML('beforebegin', tReportRow(reports));
  },

  async pdfSubmittedForm({ dataset }: HTMLElement): Promise<void> {
    withOne(await reportsOf(dataset.id ?? ''), view, closeDialogPopup);
  },

  /** The next report can be printed as well, so the question stays. */
  async printSubmittedForm({ dataset }: HTMLElement): Promise<void> {
    withOne(await reportsOf(dataset.id ?? ''), print);
  },
};

/** Without any, people have been told. */
async function reportsOf(id: string): Promise<FormReport[] | undefined> {
  const reply = await formCommands.getReportTitlesSubmittedForm.promise(id).catch(errorAlert);
  if (!reply) return undefined;
  const reports = Object.values(reply.list ?? {});
  if (reports.length > 0) return reports;
  void dialogs.alert('This form has no reports.');
  return undefined;
}

/** Asks which report is meant, if there are several. */
function withOne(
  reports: FormReport[] = [],
  act: (report: FormReport) => Promise<void>,
  afterChoice = (): void => {},
): void {
  const [first, second] = reports;
  if (first && !second) void act(first);
  if (!second) return;
  const titles = reports.map(({ title }) => title);
  showDialogPopup(
    {
      title: 'View PDF',
      sendText: 'View PDf',
      elements: [
        { type: 'label', text: 'Select which report you want to view' },
        { type: 'select', name: 'report', title: 'Report', options: titles },
      ],
    },
    ({ report }) => {
      const chosen = reports[Number(report)];
      if (chosen) void act(chosen);
      afterChoice();
    },
    null,
    'cnewnote_popup',
  );
}

async function view({ title, url }: FormReport): Promise<void> {
  try {
    await openDocument(await promiseDownloadPDF(url), title);
  } catch (error) {
    tellNoDownload(error);
  }
}

/** The name that the server gives to the report that every form has. */
const PLAINEST = 'F1 Minimal Report';

async function print({ title, url }: FormReport): Promise<void> {
  try {
    const file = await promiseDownloadPDF(`${url}${url.includes('?') ? '&' : '?'}redir=1`);
    await printer.print(file, `${title === PLAINEST ? 'Report' : title}.pdf`);
  } catch (error) {
    log_error(error);
    tellNoDownload(error);
  }
}
