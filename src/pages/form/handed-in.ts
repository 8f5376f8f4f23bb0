import { dataFiles, folderPath, getListOfFiles } from '../../api/file-tree/data-files';
import { paths } from '../../api/file-tree/paths';
import { ANSWERS, selectFiles } from '../../api/file-tree/store-folder';
import { forms, unsubmittedList } from '../../api/network/catalogue/forms';
import { type Id, isOn, isSetId, sameId } from '../../core/values';
import { firstUsable } from '../../form/answers/stored';
import type { Session } from '../../records/session';
import { unlessStopped } from './patience';
import { unsentAnswers } from './recovery';
import type { Opening } from './what-to-open';

/**
 * Whether the worker has handed the form in on another device: the server no longer lists it among those in
 * progress. What this device has yet to send is never given up.
 */
export async function handedInElsewhere(session: Session, opening: Opening): Promise<boolean> {
  if (await hasUnsent(opening).catch(() => true)) return false;
  const { syncSFID, jobID } = opening;
  const asked = unsubmittedList.for(session, false);
  const inProgress = (await unlessStopped(asked).catch(() => undefined))?.data;
  if (!Array.isArray(inProgress) || inProgress.some(({ id }) => sameId(id, syncSFID))) return false;
  if (!isSetId(jobID)) return true;
  // The list has the worker's own forms. One of a job may have been begun by a colleague.
  const told = forms.getSubmittedFormMetaData.for(session, syncSFID);
  const form = (await unlessStopped(told).catch(() => undefined))?.formData;
  return sameId(form?.userID, session.userID);
}

async function hasUnsent(opening: Opening): Promise<boolean> {
  const { timestamp, offlineSave, toSubmit, status } = opening;
  if (Number(offlineSave) !== 0 || isOn(toSubmit) || Number(status) > 0) return true;
  const folder = paths.dir.formID(timestamp);
  if (!(await dataFiles.kind(folderPath(folder)))) return false;
  if (selectFiles('background', await getListOfFiles(folder)).length > 0) return true;
  return hasTyped(timestamp);
}

/** Whether there are answers that were never saved. */
export async function hasTyped(storeID: Id): Promise<boolean> {
  const saved = await firstUsable(storeID, [ANSWERS]).catch(() => ({}));
  return (await unsentAnswers(storeID, saved)) !== undefined;
}
