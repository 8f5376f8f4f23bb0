import { dataFiles, folderPath, getListOfFiles } from '../../api/file-tree/data-files';
import { paths } from '../../api/file-tree/paths';
import { ANSWERS, selectFiles } from '../../api/file-tree/store-folder';
import { formCommands, unsubmittedList } from '../../api/network/catalogue/forms';
import { type Id, isOn, sameId } from '../../core/values';
import { firstUsable } from '../../form/answers/stored';
import type { Session } from '../../records/session';
import { unlessStopped } from './patience';
import { unsentAnswers } from './recovery';
import type { Opening } from './what-to-open';

/**
 * Whether the form has been handed in on another device: the server lists it among those handed in, and no
 * longer among those in progress. What this device has yet to send is never given up.
 */
export async function handedInElsewhere(session: Session, opening: Opening): Promise<boolean> {
  if (await hasUnsent(opening).catch(() => true)) return false;
  const { syncSFID } = opening;
  const isIn = async (list: Promise<{ data?: { id: Id }[] }>): Promise<boolean> =>
    Object.values((await unlessStopped(list))?.data ?? {}).some(({ id }) => sameId(id, syncSFID));
  // Asked at once: on a slow line people wait too long for one after the other.
  const asked = formCommands.getSubmittedForms.for(
    session,
    0,
    String(syncSFID),
    0,
    {},
    true,
    false,
  );
  const isSubmitted = isIn(asked).catch(() => false);
  // That it is missing there proves nothing: a colleague may have begun it, or the server may not list them.
  const isInProgress = await isIn(unsubmittedList.for(session, false)).catch(() => true);
  return !isInProgress && isSubmitted;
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
