import { type Id, isOn, isSetId } from '../../core/values';
import { currentSession } from '../../records/session';
import { saved } from '../db/form/saved';
import { form } from '../form';
import { uploads } from '../network/catalogue/uploads';
import { isStillOpen, type Opening, recordOf } from './opening';

/** Requests on their way, by row: the server would give each of them an id of its own. */
const requests = new Map<string, Promise<number>>();

/** Gets the open form an id on the server, under which its files can go there. */
export function requestServerID(opening: Opening): Promise<number> {
  const row = String(opening.savedFormID);
  const running = requests.get(row);
  if (running) return running;
  const request = ask(opening).finally(() => {
    if (requests.get(row) === request) requests.delete(row);
  });
  requests.set(row, request);
  return request;
}

/** The request that is under way for a row, if there is one. */
export const runningRequest = (savedFormID: Id): Promise<number> | undefined =>
  requests.get(String(savedFormID));

/** Whoever waits for a request goes on waiting; the next caller begins anew. */
export const clearSubmitBus = (): void => requests.clear();

async function ask(opening: Opening): Promise<number> {
  const session = currentSession();
  const row = await recordOf(opening);
  refuseOther(opening);
  const data = { ...row, noUpload: true, startResume: true };
  const {
    id,
    hasLock,
    editingToken = '',
  } = await uploads.requestFormUpload.for(session, data, false);
  refuseOther(opening);
  if (!isSetId(id)) throw new Error('The server gave the form no id.');
  const serverID = Number(id);
  if (opening.submittedID === undefined) {
    await saved.update.promise(opening.savedFormID, { syncSFID: serverID, synced: 1 });
  }
  if (isStillOpen(opening)) {
    form.syncSFID = serverID;
    if (isOn(hasLock)) form.editingToken = editingToken;
  }
  return serverID;
}

/** The id of one form must never get into the row of another, which may have the same number. */
function refuseOther({ guid }: Opening): void {
  if (form.formGUID !== guid) throw new Error('Another form has been opened.');
}
