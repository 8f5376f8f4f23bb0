import { type Id, isSetId, sameId } from '../../core/values';
import { wait } from '../../core/wait';
import type { Session } from '../../records/session';
import type { SavedForm } from '../db/form/saved';
import { storeIDOf } from '../file-tree/store-folder';
import { formCommands, type UnsubmittedForm, unsubmittedList } from '../network/catalogue/forms';
import { loadSubmittedForm } from '../network/catalogue/submitted-form';
import { isOfLine } from '../network/errors';
import { isUnconfirmed } from '../network/gateway';

const ATTEMPTS = 5;
/** So long a form waits for word of its copies: a second one does less harm than a form that never arrives. */
const PATIENCE = 2 * 60_000;

/** Rows for which the server has been asked for an id since the app was started. */
const asked = new Set<string>();

/** By row, since when it waits for that word, by `performance.now()`. */
const waiting = new Map<string, number>();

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
    }
  }
}

/** The same as `findCopy`, and 0 when the server refuses to tell, or doesn't for long. Until then it fails. */
async function knownCopy(session: Session, row: Partial<SavedForm>): Promise<number> {
  const key = String(row.id);
  const since = waiting.get(key) ?? performance.now();
  waiting.set(key, since);
  const late = new AbortController();
  const signal = AbortSignal.any([session.signal, late.signal]);
  let copy = 0;
  try {
    const looking = findCopy({ ...session, signal }, row);
    copy = await Promise.race([looking, wait(PATIENCE).then(() => 0)]);
  } catch (failure) {
    if (isOfLine(failure) && performance.now() - since < PATIENCE) throw failure;
  } finally {
    // What comes later must not take back the copy that is made meanwhile.
    late.abort();
  }
  waiting.delete(key);
  return copy;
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
    const { formData } = await formCommands.getSubmittedFormMetaData.for(session, id);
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
  formCommands.deleteResumeForm.for(session, id).catch(() => {});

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
