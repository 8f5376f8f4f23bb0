import { file } from '../../api/file/file';
import { paths } from '../../api/file-tree/paths';
import { ANSWERS, AUTOSAVES } from '../../api/file-tree/store-folder';
import type { Id } from '../../core/values';
import type { StoredAnswers } from '../members';
import { openForm } from '../open-form';
import type { AnswerData } from '../types';

/** Reads answers back from the store folder of a form. */
export const loadStored: StoredAnswers = {
  timestamp: 0,

  /** The newest answers that can be read. A save deletes the autosaves, so they are newer than it. */
  begin(folder, success, fail, lastFile = ANSWERS): void {
    loadStored.timestamp = folder;
    const found = (answers: AnswerData): void => {
      openForm.hasStoredAnswers = true;
      success(answers);
    };
    tell(firstUsable(folder, [...AUTOSAVES, lastFile]), found, fail);
  },

  /** Answers that were never saved. */
  checkDump(folder, success, fail): void {
    loadStored.timestamp = folder;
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
): void => void looked.then(found, () => missing());

/** A file that is missing, empty or unreadable leaves the word to the next. */
async function firstUsable(store: Id, names: readonly string[]): Promise<AnswerData> {
  const folder = paths.load.formID(store);
  for (const name of names) {
    if (!(await file.exists(folder, name))) continue;
    const answers = await file.load.saved(folder, name).catch(() => undefined);
    if (answers) return answers as AnswerData;
  }
  throw new Error(`No answers in ${folder}`);
}
