import { dataFiles, folderPath, getListOfFiles } from '../../api/file-tree/data-files';
import { paths } from '../../api/file-tree/paths';
import { ANSWERS, selectFiles } from '../../api/file-tree/store-folder';
import { unsubmittedList } from '../../api/network/catalogue/forms';
import { isOn, isSetId, sameId } from '../../core/values';
import { firstUsable } from '../../form/answers/stored';
import type { Session } from '../../records/session';
import { unlessStopped } from './patience';
import { unsentAnswers } from './recovery';
import type { Opening } from './what-to-open';

/**
 * Whether the worker has handed the form in on another device: the server lists it no more. Forms of a job
 * may be missing there for other reasons, and what this device has yet to send is never given up.
 */
export async function handedInElsewhere(session: Session, opening: Opening): Promise<boolean> {
  if (isSetId(opening.jobID) || (await hasUnsent(opening).catch(() => true))) return false;
  const asked = unsubmittedList.for(session, false);
  const inProgress = (await unlessStopped(asked).catch(() => undefined))?.data;
  return Array.isArray(inProgress) && !inProgress.some(({ id }) => sameId(id, opening.syncSFID));
}

async function hasUnsent({ timestamp, offlineSave, toSubmit }: Opening): Promise<boolean> {
  if (Number(offlineSave) !== 0 || isOn(toSubmit)) return true;
  const folder = paths.dir.formID(timestamp);
  if (!(await dataFiles.kind(folderPath(folder)))) return false;
  if (selectFiles('background', await getListOfFiles(folder)).length > 0) return true;
  const sent = await firstUsable(timestamp, [ANSWERS]).catch(() => ({}));
  return (await unsentAnswers(timestamp, sent)) !== undefined;
}
