import type { Id } from '../../core/values';
import { quillaven } from '../../namespace';
import type { TransferOptions } from '../../platform/transfer';
import { currentSession } from '../../records/session';
import { log_error } from '../base/log-error';
import { update } from '../db/form/catalogue';
import { dataFiles, inFolder, recreateDirectory } from '../file-tree/data-files';
import { paths } from '../file-tree/paths';
import { download, downloadJSON } from '../network/download';
import { saysNothing } from '../network/errors';
import { requestText } from '../network/form-request';
import { downloadIcon, type Icon } from './icons';
import { readReportTemplates, reportFileName } from './report-templates';

const REPORTS_TIMEOUT = 15_000;

export interface FormRequest {
  id: Id;
  icons?: readonly Icon[] | Readonly<Record<string, Icon>>;
  /** Whether the worker may be asked to try again; in the background nobody is. */
  reconfirm?: boolean;
}

/**
 * Brings everything that a form needs to be opened without a signal. It counts as on the device
 * once its definition and rules are; icons, first answers and reports may follow with a later one.
 */
export async function bringForm(
  { id, icons = [], reconfirm }: FormRequest,
  onProgress?: TransferOptions['onProgress'],
): Promise<true> {
  const session = currentSession();
  const steps = [
    () => downloadJSON(paths.url.form(id), paths.load.form(id), { onProgress, reconfirm }),
    ...Object.values(icons).map((icon) => () => downloadIcon(id, icon)),
    () => downloadEvents(id),
    () => downloadDefaults(id),
    () => update.entry(id, { downloaded: 1 }),
    () => downloadReports(id),
  ];
  for (const step of steps) {
    // The server's addresses name the company of whoever is signed in.
    session.signal.throwIfAborted();
    await step();
  }
  return true;
}

/** The rules that the form's answers set off. */
export async function downloadEvents(formID: Id): Promise<void> {
  try {
    await download(paths.url.formEvent(formID), paths.load.formEvent(formID));
  } catch (error) {
    tellSynchronisation('Download Event Error.');
    throw error;
  }
}

/** The answers that the form begins with. Whoever needs them later fetches them again. */
export async function downloadDefaults(formID: Id): Promise<void> {
  try {
    await download(paths.url.formDefault(formID), paths.load.formDefault(formID));
  } catch {
    tellSynchronisation('Download Default Error.');
  }
}

/** The form's report templates, in place of those that the device has. The preview can do without. */
export async function downloadReports(formID: Id): Promise<true> {
  try {
    const request: RequestInit = { cache: 'no-store' };
    const { body } = await requestText(paths.url.formReport(formID), request, REPORTS_TIMEOUT);
    const templates = readReportTemplates(body ?? '');
    // A web page came instead, from a Wi-Fi or a busy server, or a refusal.
    if (templates.length === 0 && saysNothing(body)) return true;
    const folder = paths.dir.formReportRelative(formID);
    await recreateDirectory(folder);
    for (const { title, text } of templates) {
      await dataFiles.write(inFolder(folder, reportFileName(title)), text);
    }
  } catch (error) {
    console.error(error);
  }
  return true;
}

/** A synchronisation notes the failure and throws it again, which must not end the form's download. */
function tellSynchronisation(failure: string): void {
  try {
    quillaven.api.sync?.error(failure);
  } catch (error) {
    log_error(error);
  }
}
