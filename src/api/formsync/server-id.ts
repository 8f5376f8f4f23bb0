import { type Id, isOn, isSetId, sameId } from '../../core/values';
import { KeyedLock } from '../../platform/files/keyed-lock';
import { currentSession, type Session } from '../../records/session';
import { saved } from '../db/form/saved';
import { form } from '../form';
import { formCommands } from '../network/catalogue/forms';
import { uploadCommands } from '../network/catalogue/uploads';
import { type Opening, recordOf } from './opening';
import { askForID } from './server-copies';

/** Requests on their way, by row: the server would give each of them an id of its own. */
const requests = new Map<string, Promise<number>>();

/** Rows of forms that are being handed in. With another id the server would take one for two. */
const handedIn = new Set<string>();

/**
 * Whatever gives a row its id on the server goes one after another, also when the form has been opened
 * again meanwhile: a copy that the one before takes back must not be found by the next.
 */
const turns = new KeyedLock();

/** Gets the open form an id on the server, under which its files can go there. */
export async function requestServerID(opening: Opening): Promise<number> {
  const row = String(opening.savedFormID);
  const running = requests.get(row);
  if (running) return running;
  refuseHandedIn(opening);
  const session = currentSession();
  const request = turns
    .run([row], () => ask(session, opening))
    .finally(() => {
      if (requests.get(row) === request) requests.delete(row);
    });
  requests.set(row, request);
  return request;
}

/** A form that is being handed in takes all files of its folder along; none may go beside it. */
export function refuseHandedIn({ savedFormID, submittedID }: Opening): void {
  if (submittedID === undefined && handedIn.has(String(savedFormID))) {
    throw new Error('The form is being handed in.');
  }
}

/** Hands a form in once no request for its id is under way, and lets none begin before it is done. */
export async function alone<Result>(id: Id, handIn: () => Promise<Result>): Promise<Result> {
  const row = String(id);
  handedIn.add(row);
  try {
    return await turns.run([row], handIn);
  } finally {
    handedIn.delete(row);
  }
}

/** The request that is under way for a row, if there is one. */
export const runningRequest = (savedFormID: Id): Promise<number> | undefined =>
  requests.get(String(savedFormID));

/** Whoever waits for a request goes on waiting; the next caller begins anew. */
export const clearSubmitBus = (): void => requests.clear();

async function ask(session: Session, opening: Opening): Promise<number> {
  const row = await recordOf(opening);
  refuseOther(opening);
  let isNew = false;
  const {
    id,
    hasLock,
    editingToken = '',
  } = await askForID(session, row, (known) => {
    isNew = !isSetId(known.syncSFID);
    const data = { ...known, noUpload: true, startResume: true };
    return uploadCommands.requestFormUpload.for(session, data, false);
  });
  if (!isSetId(id)) throw new Error('The server gave the form no id.');
  const serverID = Number(id);
  if (isNew && isOther(opening)) await forget(session, serverID);
  refuseOther(opening);
  if (opening.submittedID === undefined) {
    await saved.update.promise(opening.savedFormID, { syncSFID: serverID, synced: 1 });
  }
  if (!opening.signal.aborted) {
    form.syncSFID = serverID;
    if (isOn(hasLock)) form.editingToken = editingToken;
  }
  return serverID;
}

/** The id of one form must never get into the row of another, which may have the same number. */
function refuseOther(opening: Opening): void {
  if (isOther(opening)) throw new Error('Another form has been opened.');
}

const isOther = ({ guid }: Opening): boolean => form.formGUID !== guid;

/** A copy that no row knows would stand among the saved forms for ever. */
async function forget(session: Session, serverID: number): Promise<void> {
  const rows = await saved.listAll.promise();
  if (rows.some(({ syncSFID }) => sameId(syncSFID, serverID))) return;
  await formCommands.deleteResumeForm.for(session, serverID);
}
