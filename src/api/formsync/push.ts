/**
 * Sends files of the open form's store folder to the server's copy of the form, while people work on
 * it. What the server has confirmed gets a marker beside it and isn't sent again.
 */
import { getSaveDate } from '../../core/login-clock';
import { type Id, isOn, isSetId } from '../../core/values';
import { quillavenState } from '../../namespace';
import { digest } from '../../platform/digest';
import type { FilePath } from '../../platform/files/path';
import { currentSession, type Session } from '../../records/session';
import { log_error } from '../base/log-error';
import { saved } from '../db/form/saved';
import { dataFiles, inFolder } from '../file-tree/data-files';
import { paths } from '../file-tree/paths';
import { ANSWERS, lockStoreFolder, MEDIA_LIST, markerOf } from '../file-tree/store-folder';
import { uploadCommands } from '../network/catalogue/uploads';
import { errors, SERVER_PROBLEM } from '../network/errors';
import { postPromise, type ServerCommand } from '../network/gateway';
import type { UploadProgress } from '../upload/progress';
import { type Destination, type UploadMeta, uploadQueue } from '../upload/upload-queue';
import { currentOpening, type Opening, recordOf, serverIDOf } from './opening';
import { refuseHandedIn, requestServerID } from './server-id';

interface FormFile {
  name: string;
  fullPath: FilePath;
  /** The row that hears what became of its answers. */
  id?: Id;
}

/** What the server is told beside the file. */
type PushParameters = Record<string, unknown> & { internalExtraID?: Id };

interface Push {
  file: FormFile;
  params: PushParameters;
  hasBegun: boolean;
  /** The file has been written anew while it was on its way. */
  isOutdated: boolean;
  outcome: Promise<void>;
}

/** Files on their way, by their ids in the upload queue. It takes one of each id, so the others wait here. */
const pushes = new Map<string, Push[]>();

/** Sends the open form's answers as they were saved last. */
export const pushData = (extra?: Id): Promise<void> => push(ANSWERS, extra);

/** Sends the list of the open form's media. */
export const pushMetaData = (extra?: Id): Promise<void> => push(MEDIA_LIST, extra);

async function push(name: string, internalExtraID?: Id): Promise<void> {
  const session = currentSession();
  const opening = currentOpening();
  refuseHandedIn(opening);
  if (!(await serverIDOf(opening))) await requestServerID(opening);
  const file = {
    name,
    fullPath: inFolder(paths.dir.formID(opening.storeID), name),
    // The server's id of a form that it holds may also be that of a row.
    id: opening.submittedID === undefined ? opening.savedFormID : undefined,
  };
  const params = { ...(await recordOf(opening)), ...(internalExtraID && { internalExtraID }) };
  await upload(session, opening, file, params, true);
}

/** Sends one file of the open form. Settles once the server has confirmed it. */
export const addUpload = (
  file: FormFile,
  params: PushParameters = {},
  highPriority = false,
  onUpdate?: (progress: UploadProgress) => void,
): Promise<void> =>
  upload(currentSession(), currentOpening(), file, params, highPriority, onUpdate);

/** The command by which the server hears of a file that has been stored. */
export const getPostArguements = (
  { name }: Pick<FormFile, 'name'>,
  params: PushParameters = {},
): Promise<ServerCommand> => postArguments(currentOpening(), name, params);

const postArguments = async (
  opening: Opening,
  itemName: string,
  params: PushParameters,
): Promise<ServerCommand> => ({
  mobile: true,
  global: true,
  itemName,
  type: 'form/resume',
  post: 'uploadResourceV2',
  sfID: await serverIDOf(opening),
  extra: JSON.stringify(params),
});

/** Stops what is on its way, except for answers. */
export function purge(): void {
  for (const [id, [push]] of pushes) if (push?.file.name !== ANSWERS) uploadQueue.remove(id);
}

/**
 * Files of one id go one after another. Whoever asks for a file that waits for its turn, or for a
 * photo that is under way, gets the outcome of that: so the last save always reaches the server. A photo
 * on which somebody has drawn meanwhile goes once more.
 */
function upload(
  session: Session,
  opening: Opening,
  file: FormFile,
  params: PushParameters,
  highPriority: boolean,
  onUpdate?: (progress: UploadProgress) => void,
): Promise<void> {
  const id = `${file.name}${params.internalExtraID ?? ''}`;
  const before = pushes.get(id) ?? [];
  const same = before.find(
    (other) => other.file.fullPath === file.fullPath && !(other.hasBegun && isRewritten(file)),
  );
  if (same) {
    same.params = params;
    return same.outcome.then(() => {
      if (same.isOutdated) return upload(session, opening, file, params, highPriority, onUpdate);
    });
  }

  const push: Push = {
    file,
    params,
    hasBegun: false,
    isOutdated: false,
    outcome: Promise.resolve(),
  };
  const run = async (): Promise<void> => {
    await Promise.allSettled(before.map(({ outcome }) => outcome));
    push.hasBegun = true;
    const transfer = { id, highPriority, onUpdate, meta: { formID: opening.savedFormID } };
    try {
      await deliver(session, opening, push, transfer);
    } finally {
      const rest = pushes.get(id)?.filter((other) => other !== push) ?? [];
      if (rest.length > 0) pushes.set(id, rest);
      else pushes.delete(id);
    }
  };
  push.outcome = run();
  pushes.set(id, [...before, push]);
  return push.outcome;
}

const isRewritten = ({ name }: FormFile): boolean => name === ANSWERS || name === MEDIA_LIST;

interface Transfer {
  id: string;
  highPriority: boolean;
  onUpdate?: (progress: UploadProgress) => void;
  meta: UploadMeta;
}

async function deliver(
  session: Session,
  opening: Opening,
  push: Push,
  transfer: Transfer,
): Promise<void> {
  const { file, params } = push;
  const isAnswers = file.name === ANSWERS;
  const command = await postArguments(opening, file.name, params);
  try {
    await store(session, file, command, transfer);
  } catch (failure) {
    if (isAnswers && isSetId(params.id)) {
      saved.update.promise(params.id, { offlineSave: 1 }).catch(() => {});
    }
    throw failure;
  }
  session.signal.throwIfAborted();
  const reply = await postPromise(command, false);
  if (reply.received !== 'OK') throw { msg: SERVER_PROBLEM, type: errors.POST };
  if (isAnswers && isSetId(file.id)) {
    await noteArrival(file.id, params.contentHash).catch(log_error);
  }
  push.isOutdated = !(await mark(file, command.md5check));
}

/** Hands the file to the upload queue. The command is completed with what is known of it then. */
function store(
  session: Session,
  { name, fullPath }: FormFile,
  command: ServerCommand,
  transfer: Transfer,
): Promise<unknown> {
  const target = async (): Promise<Destination> => {
    const { url = '', verb } = await uploadCommands.requestFormSubmissionUploadURL.for(
      session,
      Number(command.sfID),
      name,
    );
    return { url, verb };
  };
  return uploadQueue.send({ ...transfer, target, file: fullPath, fields: command });
}

/**
 * Notes that the server has these answers. Answers that were saved since have another digest, and
 * still have to go there.
 */
async function noteArrival(savedFormID: Id, contentHash: unknown): Promise<void> {
  const offlineSave = isOn(quillavenState.offlineMode) && navigator.onLine ? 1 : 0;
  const changes = { offlineSave, saveDate: getSaveDate() };
  if (contentHash === undefined) await saved.update.promise(savedFormID, changes);
  else await saved.updateUnchanged.promise(savedFormID, String(contentHash), changes);
}

/**
 * A form that has been handed in or thrown away meanwhile leaves nothing behind. What has been written anew
 * meanwhile, such as a photo on which somebody has drawn, still has to go there: then it is false.
 */
async function mark(file: FormFile, sent: unknown): Promise<boolean> {
  const { name, fullPath } = file;
  const folder = fullPath.slice(0, -name.length);
  return lockStoreFolder(folder.replace(/\/$/, ''), async () => {
    if (!(await dataFiles.kind(fullPath))) return true;
    if ((await digest('md5', await dataFiles.read(fullPath))) !== sent) return false;
    await dataFiles.write(inFolder(folder, markerOf(name)), 'ok');
    return true;
  });
}
