import { writeJson } from '../../api/file-tree/json-text';
import { noteWriter } from '../../platform/files/last-writer';
import { answersToKeep } from '../answers/recorded';
import { openForm } from '../open-form';

/** The answers of the open form as its files hold them, and as digests are taken of them. */
export const getSerializedFormData = (): string => writeJson(answersToKeep());

/** Storage may bring back a list where a record was written. */
export function storeDataFix(): void {
  const { storeData } = openForm;
  if (!Array.isArray(storeData)) return;
  openForm.storeData = Object.fromEntries(
    Object.entries(storeData).filter(([, answers]) => answers !== null),
  );
}

/** The answers with which the open form was drawn. */
let drawn = '';

export function noteDrawn(): string {
  drawn = JSON.stringify(openForm.storeData);
  return drawn;
}

/** Between two forms there are no answers; nothing may take the place of those that are saved. */
export function textToKeep(): string | undefined {
  storeDataFix();
  const { loaded, storeData, storeID } = openForm;
  if (!loaded && Object.keys(storeData ?? {}).length === 0) return undefined;
  noteWriter(String(storeID), JSON.stringify(storeData) !== drawn);
  return getSerializedFormData();
}
