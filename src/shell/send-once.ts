import { NO_CONNECTION } from '../api/network/errors';
import { type Failure, isUnconfirmed } from '../api/network/gateway';
import { waitForAnswer } from '../api/network/wait-for-answer';
import { dialogs } from '../platform/dialogs';

/** A record on the server that may be the one whose answer was lost. */
export interface Found {
  /** As people know it: `a job "Tap" with the ID #2105`. */
  name: string;
  /** Makes the form that of this record, so that a further try changes it. */
  take(): unknown;
}

/** False when people would rather not send it again. */
type Find = () => Promise<Found | undefined | false>;

const YES = 1;

export const LOOKS_FIRST =
  'The server did not confirm this. What you entered is still here: just try again. The app looks first whether it is there already.';

/** By the form, or the attempt to add something: how to look for what was sent. */
const unconfirmed = new WeakMap<object, Find>();

/**
 * Sends what makes a new record. When the answer is lost, the server may have made it all the same:
 * `find` then looks for it as soon as people try again, which `maySend` has to allow.
 *
 *     if (!(await maySend(form))) return;
 *     const { id } = await sendOnce(form, leads.editLead.for(session, …), () => findLead(title));
 */
export async function sendOnce<Reply>(
  form: HTMLElement,
  sending: Promise<Reply>,
  find: Find,
  attempt: object = form,
): Promise<Reply> {
  try {
    return await sending;
  } catch (failure) {
    if (!isUnconfirmed(failure)) throw failure;
    unconfirmed.set(attempt, find);
    // Whoever has left the form has nothing there to try again with.
    throw form.isConnected ? { ...(failure as Failure), msg: LOOKS_FIRST } : failure;
  }
}

/** Whether the server may have what was last sent from the form. */
export const isInDoubt = (form: object): boolean => unconfirmed.has(form);

/** Before a form is read and sent: whether it may be. Rejects when the server can't be asked. */
export async function maySend(form: object): Promise<boolean> {
  const find = unconfirmed.get(form);
  if (!find) return true;
  const found = await look(find);
  if (found === false) return false;
  if (found) {
    const question = `The server has ${found.name}. Is it this one?`;
    const answer = await dialogs.confirm(question, 'Saved already?', 'Yes,No');
    if (answer === 0) return false;
    if (answer === YES) await found.take();
  }
  unconfirmed.delete(form);
  return true;
}

async function look(find: Find): ReturnType<Find> {
  try {
    return await waitForAnswer(find(), 'Looking for it...');
  } catch (failure) {
    // Commands without a preloader don't say what kept them.
    throw failure ?? { msg: NO_CONNECTION };
  }
}

/**
 * The server has confirmed what was sent from a form. Whoever has left it by then sees the change where they
 * are, and would otherwise add the record again. They aren't taken anywhere.
 */
export function tellIfLeft(form: Element, what: 'records' | 'tables' | 'jobs'): boolean {
  if (!form.isConnected) window.dispatchEvent(new Event(`${what}.changed`));
  return !form.isConnected;
}

type Add<Reply> = (
  form: HTMLElement,
  keys: readonly unknown[],
  add: () => Promise<Reply>,
  find: () => Promise<{ name: string; reply: Reply } | undefined>,
) => Promise<Reply>;

/**
 * The same for what nobody changes afterwards, such as a note or a payment: what is found takes the
 * place of the answer. What shares one of its `keys` with an attempt whose answer got lost may be the
 * same; that is remembered as long as the function that this gives. Rejects with nothing when people
 * would rather not add it again.
 */
export function addingOnce<Reply>(): Add<Reply> {
  const lost = new Set<{ keys: readonly unknown[]; found?: { reply: Reply } }>();
  return async (form, keys, add, find) => {
    for (const earlier of lost) {
      if (!keys.some((key) => earlier.keys.includes(key))) continue;
      if (!(await maySend(earlier))) throw undefined;
      lost.delete(earlier);
      if (earlier.found) return earlier.found.reply;
    }
    const attempt = { keys };
    const findAdded = async (): Promise<Found | undefined> => {
      const found = await find();
      return found && { name: found.name, take: () => Object.assign(attempt, { found }) };
    };
    try {
      return await sendOnce(form, add(), findAdded, attempt);
    } catch (failure) {
      if (isInDoubt(attempt)) lost.add(attempt);
      throw failure;
    }
  };
}

/** The newest of the records that fit: the server numbers them in turn. */
export const newest = <Row extends { id?: unknown }>(
  records: readonly Row[] | Record<string, Row>,
  fits: (record: Row) => boolean,
): Row | undefined =>
  Object.values(records)
    .filter(fits)
    .sort((a, b) => Number(b.id) - Number(a.id))[0];
