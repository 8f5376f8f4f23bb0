import { downloader } from '../../api/background/downloader';
import { get } from '../../api/db/form/catalogue';
import { loadFormDefault, storedFormDefault } from '../../api/file/form-files';
import type { Id } from '../../core/values';
import type { AnswerData } from '../../form/types';
import { hasStopped, isOffLine, unlessStopped } from './patience';

/**
 * Sees to it that the latest definition of a form is on the device, and gives the answers that the
 * form begins with. Without a signal an older definition does. Callers show the wait: `waitForForm`.
 */
export async function prepareForm(formID: Id): Promise<AnswerData> {
  if (!isOffLine()) await unlessStopped(bringLatest(formID));
  const answers = hasStopped() ? undefined : await unlessStopped(loadFormDefault(formID));
  return (answers ?? (await storedFormDefault(formID))) as AnswerData;
}

async function bringLatest(formID: Id): Promise<void> {
  const form = await get.promise(formID);
  if (form && Number(form.downloaded) === 0) await downloader.form(formID, undefined, form.title);
  const queued = downloader.isFormInQueue(formID);
  if (queued) await downloader.forceDownloadFromQueue(queued.id, false);
}
