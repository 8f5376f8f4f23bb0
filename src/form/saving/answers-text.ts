import { writeJson } from '../../api/file-tree/json-text';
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

/** Between two forms there are no answers; nothing may take the place of those that are saved. */
export function textToKeep(): string | undefined {
  storeDataFix();
  const isOpen = openForm.loaded || Object.keys(openForm.storeData ?? {}).length > 0;
  return isOpen ? getSerializedFormData() : undefined;
}
