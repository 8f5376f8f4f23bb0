import { Latest } from '../../core/latest';
import { isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { type FilePath, filePath } from '../../platform/files/path';
import { FileMissingError } from '../../platform/files/types';
import { type ZipEntry, zipFiles } from '../../platform/zip';
import { log_error } from '../base/log-error';
import { dataFiles, folderPath, inFolder, steadyFile } from '../file-tree/data-files';
import { uploadCommands } from '../network/catalogue/uploads';
import { NO_CONNECTION } from '../network/errors';
import { lacksSignal } from '../network/server-address';
import { uploadQueue } from '../upload/upload-queue';

declare global {
  interface WindowEventMap {
    'logs.changed': Event;
  }
}

/** How the submission of the logs stands. */
interface LogSubmission {
  isRunning: boolean;
  /** In words for the worker; with line breaks. */
  text: string;
  hasArrived: boolean;
}

export const LOG_ARCHIVE = filePath('ovdData.zip');
const UPLOAD_ID = 'submit-logs';

const NOT_PACKED =
  'Failed to create zip file. Please ensure you have enough free disk space, or try to restart the application or device.';
const NOT_SENT =
  'Upload interrupted or cancelled. Please check your internet connection and try again.';

const AT_REST: LogSubmission = { isRunning: false, text: '', hasArrived: false };

const submission = new Latest();

function tell(news: Partial<LogSubmission>): void {
  logs.state = { ...AT_REST, ...news };
  window.dispatchEvent(new Event('logs.changed'));
}

/**
 * What the forms and jobs on this device hold, for the support team. One submission runs at a time,
 * whichever screen began it, and goes on when that screen is left.
 */
export const logs = {
  state: AT_REST,

  /** Tells whether they have arrived; of a failure the worker hears here. */
  async submit(note: string): Promise<boolean> {
    if (logs.state.isRunning) return false;
    const signal = submission.begin();
    const signed = [note, ...typedAccount()].join('\n').trim();
    tell({ isRunning: true, text: 'Compressing files...' });
    try {
      if (isOn(quillavenState.offlineMode) || lacksSignal()) throw new Error(NO_CONNECTION);
      if (!(await isPacked(signal))) return false;
      await send(signed);
      tell({ text: 'Successfully submitted', hasArrived: true });
      return true;
    } catch {
      tell({ text: 'Upload failed. Try again.' });
      window.alert(NOT_SENT);
      return false;
    } finally {
      await dataFiles.removeFile(LOG_ARCHIVE).catch(log_error);
    }
  },

  abort(): void {
    submission.end();
    uploadQueue.remove(UPLOAD_ID);
  },

  /** For a screen that is shown anew: how the last submission ended is no news any more. */
  forgetOutcome(): void {
    if (!logs.state.isRunning) tell({});
  },
};

/** Commands name nobody before the sign-in. What stands on its screen tells the support team who asks. */
const typedAccount = (): string[] =>
  ['company', 'username'].flatMap((name) => {
    const field = document.querySelector<HTMLInputElement>(`#sign-in-screen [name=${name}]`);
    return field?.value ? `${name}: ${field.value}` : [];
  });

/** Packs the folders of all forms that were opened here, and what forms and jobs begin with. */
async function isPacked(signal: AbortSignal): Promise<boolean> {
  try {
    const names = await topLevel();
    if (!names) return false;
    const stores = names.filter((name) => name.trim() !== '' && !Number.isNaN(Number(name)));
    const entries: ZipEntry[] = [];
    for (const folder of [...stores, 'forms', 'jobs']) entries.push(...(await filesIn(folder)));
    signal.throwIfAborted();
    const source = {
      writer: dataFiles.writer,
      async read(path: FilePath): Promise<File> {
        signal.throwIfAborted();
        // Work goes on meanwhile: a photo may have been deleted, a form handed in.
        return steadyFile(path).catch(emptyIfMissing);
      },
    };
    await zipFiles(source, entries, LOG_ARCHIVE);
    return true;
  } catch (failure) {
    tell({});
    if (signal.aborted) return false;
    log_error(failure);
    window.alert(NOT_PACKED);
    return false;
  }
}

/** What the device's file tree begins with; nothing, and the worker knows, when it can't be read. */
async function topLevel(): Promise<string[] | undefined> {
  try {
    return (await dataFiles.list()).map(({ name }) => name);
  } catch (error) {
    log_error(error);
    const { code, name } = error as DOMException;
    tell({ text: `Error reading directory - ${code ?? name}` });
    return undefined;
  }
}

function emptyIfMissing(error: unknown): File {
  if (error instanceof FileMissingError) return new File([], 'missing');
  throw error;
}

async function filesIn(folder: string): Promise<ZipEntry[]> {
  const entries = await dataFiles.list(folderPath(folder)).catch(() => []);
  const found = entries.map(({ name, kind }) =>
    kind === 'folder'
      ? filesIn(`${folder}/${name}`)
      : [{ name: `${folder}/${name}`, path: inFolder(folder, name) }],
  );
  return (await Promise.all(found)).flat();
}

/** The archive goes without credentials: the slot's address lets it in. */
const send = (note: string): Promise<unknown> =>
  uploadQueue.send({
    id: UPLOAD_ID,
    async target() {
      const { url = '', verb } = await uploadCommands.requestLogUpload.promise({ note });
      return { url, verb };
    },
    file: LOG_ARCHIVE,
    onUpdate({ percentage, time = '' }) {
      if (percentage === undefined) return;
      const rest = time.replace(/<br ?\/>\s*/, '\n');
      tell({ isRunning: true, text: `Uploaded ${percentage}%${rest}` });
    },
    highPriority: true,
    meta: { title: 'Log submission data' },
  });
