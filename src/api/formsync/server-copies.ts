import { type Id, isSetId, sameId } from '../../core/values';
import type { Session } from '../../records/session';
import type { SavedForm } from '../db/form/saved';
import { storeIDOf } from '../file-tree/store-folder';
import { forms, type UnsubmittedForm, unsubmittedList } from '../network/catalogue/forms';
import { loadSubmittedForm } from '../network/catalogue/submitted-form';
import { isAnswered, isOfLine } from '../network/errors';
import { isUnconfirmed } from '../network/gateway';

const ATTEMPTS = 5;
/** So many error pages in a row may come of a server that has a bad minute: the tries grow rare. */
const BAD_MINUTE = 4;

/** Rows for which the server has been asked for an id since the app was started. */
const asked = new Set<string>();

/** How many error pages in a row have come in place of the server's copies. */
let pages = 0;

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
      isSetId(row.syncSFID ?? 0) || !mayHaveCopy ? row.syncSFID : await knownCopy(session, row);
    asked.add(String(row.id));
    try {
      return await ask({ ...row, syncSFID });
    } catch (failure) {
      if (!isUnconfirmed(failure) || attempt === ATTEMPTS) throw failure;
      // Then it isn't the look for copies alone that fails.
      pages = 0;
    }
  }
}

/**
 * The server's id of the form, 0 also when the server refuses to tell or can't for long: a second copy does less harm
 * than a form that never arrives. What a broken line or a bad minute ends is tried again.
 */
async function knownCopy(session: Session, row: Partial<SavedForm>): Promise<number> {
  try {
    const copy = await findCopy(session, row);
    pages = 0;
    return copy;
  } catch (failure) {
    if (!isOfLine(failure)) return 0;
    if (!isAnswered(failure)) throw failure;
    pages += 1;
    if (pages < BAD_MINUTE) throw failure;
    return 0;
  }
}

/** The server's id of the form, 0 when it has no copy. Of several the empty ones go. */
async function findCopy(session: Session, row: Partial<SavedForm>): Promise<number> {
  const { data } = await unsubmittedList.for(session, false);
  const copies = await copiesOf(session, row, data);
  if (copies.length < 2) return Number(copies[0]) || 0;
  const empty: Id[] = [];
  for (const id of copies) if (await isEmpty(session, id)) empty.push(id);
  const kept = copies.find((id) => !empty.includes(id)) ?? copies[0];
  for (const id of empty) if (id !== kept) await takeBack(session, id);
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

/** Only when the server shows it. A copy that it doesn't show may have answers. */
async function isEmpty(session: Session, id: Id): Promise<boolean> {
  session.signal.throwIfAborted();
  const copy = await loadSubmittedForm(id, { showPreloader: false }).catch(() => undefined);
  const answers: unknown = copy?.storeData;
  return typeof answers === 'object' && answers !== null && Object.keys(answers).length === 0;
}

/** A spare copy that the server keeps does no harm. */
const takeBack = (session: Session, id: Id): Promise<unknown> =>
  forms.deleteResumeForm.for(session, id).catch(() => {});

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
      if (hasID) await takeBack(session, id);
    }
  }
  return onServer.filter(({ id }) => !duplicates.has(id));
}
