import { type Id, isSetId, sameId } from '../../core/values';
import type { Session } from '../../records/session';
import type { SavedForm } from '../db/form/saved';
import { storeIDOf } from '../file-tree/store-folder';
import { forms, type UnsubmittedForm, unsubmittedList } from '../network/catalogue/forms';
import { loadSubmittedForm } from '../network/catalogue/submitted-form';
import { isUnconfirmed } from '../network/gateway';

const ATTEMPTS = 5;

/** Rows for which the server has been asked for an id since the app was started. */
const asked = new Set<string>();

/**
 * Asks the server for the id of a form, whose row goes with the question. An answer may get lost, and
 * to a second question the server would make another copy: so it is looked first whether it has one.
 */
export async function askForID<Reply>(
  session: Session,
  row: Partial<SavedForm>,
  ask: (row: Partial<SavedForm>) => Promise<Reply>,
): Promise<Reply> {
  for (let attempt = 1; ; attempt += 1) {
    const mayHaveCopy = asked.has(String(row.id)) || Number(row.timestamp) < performance.timeOrigin;
    const syncSFID =
      isSetId(row.syncSFID ?? 0) || !mayHaveCopy ? row.syncSFID : await findCopy(session, row);
    asked.add(String(row.id));
    try {
      return await ask({ ...row, syncSFID });
    } catch (failure) {
      if (!isUnconfirmed(failure) || attempt === ATTEMPTS) throw failure;
    }
  }
}

/** The server's id of the form, 0 when it has no copy. Of several the empty ones go. */
async function findCopy(session: Session, row: Partial<SavedForm>): Promise<number> {
  const { data } = await unsubmittedList.for(session, false);
  const copies = await copiesOf(session, row, data);
  if (copies.length < 2) return Number(copies[0]) || 0;
  const filled: Id[] = [];
  for (const id of copies) if (!(await isEmpty(session, id))) filled.push(id);
  const kept = filled[0] ?? copies[0];
  for (const id of copies) {
    if (id !== kept && !filled.includes(id)) await forms.deleteResumeForm.for(session, id);
  }
  return Number(kept);
}

/** The ids of the copies that were made for the same form: these have its `timestamp`. */
async function copiesOf(
  session: Session,
  row: Partial<SavedForm>,
  onServer: readonly UnsubmittedForm[],
): Promise<Id[]> {
  const copies: Id[] = [];
  for (const { id } of onServer.filter((form) => isLike(form, row))) {
    const { formData } = await forms.getSubmittedFormMetaData.for(session, id);
    const { timestamp } = (formData ?? {}) as Partial<SavedForm>;
    if (timestamp && storeIDOf({ timestamp }) === storeIDOf({ timestamp: row.timestamp ?? '' }))
      copies.push(id);
  }
  return copies;
}

/** The list tells only the second in which a form was begun. */
const isLike = (form: UnsubmittedForm, { formID, timestamp }: Partial<SavedForm>): boolean =>
  sameId(form.formID, formID) &&
  Number(form.formDateCreated) === Math.floor(Number(timestamp) / 1000);

async function isEmpty(session: Session, id: Id): Promise<boolean> {
  session.signal.throwIfAborted();
  const { storeData } = await loadSubmittedForm(id, { showPreloader: false });
  return Object.keys(storeData ?? {}).length === 0;
}

/**
 * The server's list without what questions for an id have left beside forms of this device: the copies of a
 * form that lacks its id, which it takes from one of them when it is next opened. Of a form that has its
 * id the empty ones are taken back.
 */
export async function withoutDuplicates(
  session: Session,
  rows: readonly SavedForm[],
  onServer: readonly UnsubmittedForm[],
): Promise<UnsubmittedForm[]> {
  const known = new Set(rows.map(({ syncSFID }) => String(syncSFID)));
  const others = onServer.filter(({ id }) => !known.has(String(id)));
  const duplicates = new Set<Id>();
  for (const row of rows) {
    const hasID = isSetId(row.syncSFID);
    for (const id of await copiesOf(session, row, others)) {
      if (hasID && !(await isEmpty(session, id))) continue;
      duplicates.add(id);
      if (hasID) await forms.deleteResumeForm.for(session, id);
    }
  }
  return onServer.filter(({ id }) => !duplicates.has(id));
}
