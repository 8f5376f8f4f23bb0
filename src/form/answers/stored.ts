import { callBack } from '../../api/base/callbacks';
import { file } from '../../api/file/file';
import { paths } from '../../api/file-tree/paths';
import { ANSWERS, AUTOSAVES } from '../../api/file-tree/store-folder';
import type { Id } from '../../core/values';
import type { StoredAnswers } from '../members';
import { openForm } from '../open-form';
import type { AnswerData } from '../types';

/** The newest answers of a form that can be read. A save deletes the autosaves, so they are newer than it. */
export async function storedAnswers(folder: Id, lastFile = ANSWERS): Promise<AnswerData> {
  const answers = await firstUsable(folder, [...AUTOSAVES, lastFile]);
  openForm.hasStoredAnswers = true;
  return answers;
}

/** Reads answers back from the store folder of a form, for callers with callbacks. */
export const loadStored: StoredAnswers = {
  timestamp: 0,

  begin(folder, success, fail, lastFile): void {
    tell(storedAnswers(folder, lastFile), success, fail);
  },

  /** Answers that were never saved. */
  checkDump(folder, success, fail): void {
    tell(firstUsable(folder, AUTOSAVES), success, fail);
  },

  exists(file, yes, no): void {
    tell(firstUsable(loadStored.timestamp, [file]), yes, no);
  },

  dump(file, success, fail): void {
    tell(firstUsable(loadStored.timestamp, [file]), success, fail);
  },
};

const tell = (
  looked: Promise<AnswerData>,
  found: (answers: AnswerData) => void,
  missing: () => void,
): void => void callBack(looked, found, () => missing());

/** A file that is missing, empty or unreadable leaves the word to the next. */
export async function firstUsable(store: Id, names: readonly string[]): Promise<AnswerData> {
  loadStored.timestamp = store;
  const folder = paths.load.formID(store);
  for (const name of names) {
    if (!(await file.exists(folder, name))) continue;
    const answers = await file.load.saved(folder, name).catch(() => undefined);
    if (answers) return answers as AnswerData;
  }
  throw new Error(`No answers in ${folder}`);
}
