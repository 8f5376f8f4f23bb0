import { log_error } from '../../api/base/log-error';
import { createDirectory, dataFiles, getListOfFiles } from '../../api/file-tree/data-files';
import { readJson, writeJson } from '../../api/file-tree/json-text';
import { paths } from '../../api/file-tree/paths';
import {
  ANSWERS,
  AUTOSAVES,
  areAnswersSent,
  storeFileKind,
} from '../../api/file-tree/store-folder';
import { loadSubmittedForm } from '../../api/network/catalogue/submitted-form';
import { type Id, isOn, isSetId } from '../../core/values';
import { SUPPORT_CONTACT } from '../../deployment';
import { firstUsable, storedAnswers } from '../../form/answers/stored';
import { openForm } from '../../form/open-form';
import type { AnswerData } from '../../form/types';
import { quillavenState } from '../../namespace';
import type { FilePath } from '../../platform/files/path';
import { unlessStopped } from './patience';

export const NO_SERVER = 'Unable to contact server.';
export const UNREADABLE = `Error loading save file, if problem persists please submit logs, and once done please contact ${SUPPORT_CONTACT}.`;

interface Backup {
  name: string;
  fullPath: FilePath;
}

/** What a store folder holds beside its answers under names like theirs. */
export async function promiseListOfBackupFiles(storeID: Id): Promise<Backup[]> {
  const folder = paths.dir.formID(storeID);
  await createDirectory(folder);
  const files = await getListOfFiles(folder);
  const isFilled = async ({ fullPath }: Backup): Promise<boolean> =>
    dataFiles.read(fullPath).then(
      ({ size }) => size > 0,
      () => false,
    );
  const found = files.filter(({ name }) => name.startsWith('data.') && name !== ANSWERS);
  const filled = await Promise.all(found.map(isFilled));
  return found.filter((_file, place) => filled[place]);
}

/**
 * The answers of a form that was begun earlier: those on the device if they can be read, else what
 * they have replaced, else the server's. Rejects when nothing is left.
 */
export async function recoverAnswers(storeID: Id, serverID: Id = 0): Promise<AnswerData> {
  const kept = await storedAnswers(storeID).catch(() => undefined);
  if (kept) return kept;
  const [newest, ...older] = (await backupNames(storeID)).map(
    (name) => () => storedAnswers(storeID, name),
  );
  const fromServer = (): Promise<AnswerData> => answersFromServer(storeID, serverID);
  for (const attempt of [...(newest ? [newest] : []), fromServer, ...older]) {
    const answers = await attempt().catch(() => undefined);
    if (answers) return answers;
  }
  throw new Error(`No answers can be had for ${storeID}.`);
}

/** What has been answered in a form that the server holds, beside what the server has of it. */
export async function unsentAnswers(
  storeID: Id,
  sent: AnswerData,
): Promise<AnswerData | undefined> {
  const isSent = await areAnswersSent(storeID);
  const names = isSent ? AUTOSAVES : [...AUTOSAVES, ANSWERS];
  const kept = await firstUsable(storeID, names).catch(() => undefined);
  // Who has only looked at the form leaves a copy of it too.
  return kept && writeJson(kept) !== writeJson(asRead(sent)) ? kept : undefined;
}

/** Answers of the server, as they would come out of a file. */
const asRead = (answers: unknown): AnswerData => readJson(writeJson(answers ?? {})) as AnswerData;

/** The one that was replaced last first. */
async function backupNames(storeID: Id): Promise<string[]> {
  const files = await promiseListOfBackupFiles(storeID).catch(() => []);
  const savedAt = (name: string): number => Number(name.slice('data.'.length, -'.json'.length));
  return files
    .map(({ name }) => name)
    .filter((name) => storeFileKind(name) === 'backup')
    .sort((a, b) => savedAt(b) - savedAt(a));
}

/**
 * The server's copy of a form, kept in the form's folder. When there is no room for it, work goes on
 * with the copy in memory, never with older answers from the folder. Where the server has none, those in
 * the folder stay.
 */
export async function answersFromServer(storeID: Id, serverID: Id): Promise<AnswerData> {
  if (!isSetId(serverID) || isOn(quillavenState.offlineMode)) return Promise.reject();
  const copy = await unlessStopped(loadSubmittedForm(serverID, { showPreloader: false }));
  // What comes later must not take the place of what people have answered by then.
  if (!copy) return Promise.reject(NO_SERVER);
  const sent = asRead(copy.storeData);
  // Until answers come, the server has an empty record.
  const hasAnswers = Object.keys(sent).length > 0;
  const answers = hasAnswers ? sent : await recoverAnswers(storeID).catch(() => ({}));
  await openForm.writeDataJSON(storeID, answers, true).catch(log_error);
  return answers;
}
