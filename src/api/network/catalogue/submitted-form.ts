import { type Id, isAsked, isOn, isSetId } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { dialogs } from '../../../platform/dialogs';
import { currentSession } from '../../../records/session';
import { callBack } from '../../base/callbacks';
import { errors, SERVER_PROBLEM } from '../errors';
import {
  type Asks,
  commandOf,
  family,
  type OnFailure,
  type OnReply,
  promiseCommand,
  type Row,
} from './command';
import { type EditLock, formCommands } from './forms';

/** A form that the server holds, with all that is needed to open it. */
export interface SubmittedForm {
  data: Row & { id: Id; formID: Id; jobID: Id; version: Id; title: string };
  formData: Row;
  storeData: Row;
  events: unknown;
  options: Row;
  inCompliance: unknown;
  /** The media to fetch. */
  resources: { url: string; files: string[] };
  /** Belongs to the edit lock; empty when none was asked for. */
  editingToken: string;
}

interface LoadOptions {
  /** The media to list, as a sum: 1 photos, 2 drawings, 4 signatures. */
  resources?: Id;
  /** 1 when another form is made of it. */
  inClone?: Id;
  /** Only when this worker gets the edit lock. */
  getLock?: boolean;
  showPreloader?: boolean;
  /** The preloader's. */
  title?: string | null;
}

export const loadSubmittedForm = promiseCommand(
  async (
    id: Id,
    { resources = '0', inClone, getLock, showPreloader, title }: LoadOptions = {},
  ): Promise<SubmittedForm> => {
    const session = currentSession();
    const editingToken = getLock ? await takeEditLock(id) : '';
    const form = family('form')
      .sent({ once: false, preloader: showPreloader, title: title ?? 'Loading Submitted Form' })
      .command('load', (): Asks<SubmittedForm> => ({ id, resources, clone: inClone }));
    const reply = await form.for(session);
    // An answer without the form would count as one that nobody has filled in.
    if (!reply.storeData && !isSetId(reply.data?.id))
      throw { msg: SERVER_PROBLEM, type: errors.POST };
    return { ...reply, editingToken };
  },
);

/** The same for callers from outside. */
export const getSubmittedFormPromise = promiseCommand(
  (
    id: Id,
    resources?: Id,
    title?: string | null,
    inClone?: Id,
    getLock?: boolean,
    showPreloader?: boolean,
  ): Promise<SubmittedForm> =>
    loadSubmittedForm(id, { resources, title, inClone, getLock, showPreloader }),
);

function loadWithCallbacks(
  id: Id,
  success?: OnReply<SubmittedForm>,
  error?: OnFailure,
  ...options: [resources?: Id, title?: string | null, inClone?: Id, getLock?: boolean]
): void {
  if (isOn(quillavenState.offlineMode)) return;
  void callBack(getSubmittedFormPromise(id, ...options), success, error);
}

export const getSubmittedForm = commandOf(loadWithCallbacks, getSubmittedFormPromise.promise);

/** Rejects without a value when a colleague holds the lock: the worker has been told. */
async function takeEditLock(id: Id): Promise<string> {
  const lock = await formCommands.getFormHashWithLockPromise(id);
  const refusal = lockRefusal(lock);
  if (refusal === undefined) return lock.editingToken ?? '';
  void dialogs.alert(refusal);
  return Promise.reject();
}

/** Who holds the lock; nothing when this worker has got it. */
export function lockRefusal({
  hasLock = true,
  userName,
  expireLeft,
}: Partial<EditLock>): string | undefined {
  if (isAsked(hasLock)) return undefined;
  const seconds = `${expireLeft} second${Number(expireLeft) > 1 ? 's' : ''}`;
  return `${userName} currently has edit control, please try again in ${seconds}`;
}
