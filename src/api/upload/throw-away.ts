import { singleFlight } from '../../core/single-flight';
import { type Id, isSetId } from '../../core/values';
import { currentSession, type Session } from '../../records/session';
import { log_error } from '../base/log-error';
import { saved } from '../db/form/saved';
import { unsentDeletions } from '../db/form/unsent-deletions';
import { deleteStoreFolder } from '../file-tree/store-folder';
import { runningRequest } from '../formsync/server-id';
import { formCommands } from '../network/catalogue/forms';
import { errors } from '../network/errors';
import type { Failure } from '../network/gateway';
import { lacksSignal } from '../network/server-address';
import { uploadQueue } from './upload-queue';

/** The server's ids of forms that people have thrown away: it may have made its list before it heard of that. */
const thrownAway = new Set<string>();

/** What the server lists, without the forms that people have thrown away. */
export async function withoutThrownAway<Listed extends { id: Id }>(
  session: Session,
  onServer: readonly Listed[],
): Promise<Listed[]> {
  const unsent = await unsentDeletions.list.for(session).catch(() => []);
  const gone = new Set([...thrownAway, ...unsent.map(String)]);
  return onServer.filter(({ id }) => !gone.has(String(id)));
}

/** Takes a form away from the device, and its copy from the server, which may only now be giving it an id. */
export async function throwAway(savedFormID: Id, storeID: Id, serverID: Id): Promise<void> {
  const session = currentSession();
  uploadQueue.removeMatchMeta({ formID: savedFormID });
  runningRequest(savedFormID)?.then(
    (id) => deleteCopy(session, id),
    () => {},
  );
  await deleteCopy(session, serverID);
  await saved.delete.promise(savedFormID).catch(log_error);
  await deleteStoreFolder(storeID).catch(log_error);
}

/** Settles when the device has noted it. Until the server has answered, it is told again. */
async function deleteCopy(session: Session, serverID: Id): Promise<void> {
  if (!isSetId(serverID)) return;
  thrownAway.add(String(serverID));
  await unsentDeletions.add.for(session, serverID).catch(log_error);
  if (!session.signal.aborted) send(serverID).catch(log_error);
}

/** Tells the server what it hasn't heard yet of the worker's deletions. */
export async function sendDeletions(): Promise<void> {
  if (lacksSignal()) return;
  const session = currentSession();
  for (const id of await unsentDeletions.list.for(session)) {
    if (session.signal.aborted || !(await send(id))) return;
  }
}

/** True once the server has answered. */
const send = singleFlight<boolean>(async (serverID) => {
  const isAnswered = await formCommands.deleteResumeForm.promise(serverID).then(
    () => true,
    // It refuses what it doesn't have any more.
    (failure?: Failure) => failure?.type === errors.POST,
  );
  if (isAnswered) await unsentDeletions.remove(serverID);
  return isAnswered;
});
