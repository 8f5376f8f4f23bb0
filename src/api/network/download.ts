import { runPool } from '../../core/pool';
import { generateGuid } from '../../core/text';
import { wait } from '../../core/wait';
import { DeviceFullError } from '../../platform/device-full';
import { dialogs } from '../../platform/dialogs';
import { files } from '../../platform/files';
import { extensionOf } from '../../platform/files/content-type';
import { type FilePath, filePath } from '../../platform/files/path';
import type { FileSystem } from '../../platform/files/types';
import * as transfer from '../../platform/transfer';
import { dataFiles, inFolder } from '../file-tree/data-files';
import { getJSON, isDefinition, isRefusal, jsonIn } from '../file-tree/json-file';
import { readJson } from '../file-tree/json-text';

/** Milliseconds to wait before each new attempt. */
const PAUSES = [750, 1000, 1250, 1500];

/**
 * Saves an address under a path of the data tree. What the device has stays until something of the kind
 * that was asked for has come.
 */
export async function download(
  url: string,
  path: FilePath,
  options?: transfer.TransferOptions,
): Promise<File> {
  if (extensionOf(path) !== 'json') return attempt(url, dataFiles, path, options);
  await throughDraft(path, async (draft) => {
    const file = await attempt(url, files.temporary, draft, options);
    return { file, value: readJson(await file.text()) };
  });
  return dataFiles.read(path);
}

async function attempt(
  url: string,
  store: FileSystem,
  path: FilePath,
  options: transfer.TransferOptions = {},
): Promise<File> {
  // Addresses come as plain text, with blanks and per cent signs in the names of files.
  const address = encodeURI(url);
  for (const pause of PAUSES) {
    try {
      return await transfer.download(address, store, path, options);
    } catch (error) {
      if (options.signal?.aborted || error instanceof DeviceFullError) throw error;
      await wait(pause);
    }
  }
  return transfer.download(address, store, path, options);
}

interface JsonDownloadOptions extends transfer.TransferOptions {
  /** Whether the worker may be asked to try again when the file can't be read. */
  reconfirm?: boolean;
  /** The value of a file in which the server says that it has none. */
  nothing?: object;
}

/** Saves a JSON file and gives its value. What the device has stays until one that can be read has come. */
export async function downloadJSON(
  url: string,
  path: FilePath,
  { reconfirm = true, nothing, ...options }: JsonDownloadOptions = {},
): Promise<unknown> {
  const { value } = await throughDraft(path, (draft) =>
    readableFile(url, draft, { reconfirm, nothing, ...options }),
  );
  return value;
}

/**
 * Puts a file into its place only once it has been read. A refusal takes no other value's place, and an
 * empty answer none of a form's definition.
 */
async function throughDraft<Read extends { file: File; value: unknown }>(
  path: FilePath,
  bring: (draft: FilePath) => Promise<Read>,
): Promise<Read> {
  const draft = filePath(generateGuid());
  try {
    const read = await bring(draft);
    if (!isDefinition(read.value)) {
      const kept = await getJSON(path).catch(() => undefined);
      const isRefused = isRefusal(read.value) && kept && !isRefusal(kept);
      if (isRefused || isDefinition(kept)) throw new SyntaxError(`Refused: ${path}`);
    }
    await dataFiles.write(path, read.file);
    return read;
  } finally {
    await files.temporary.removeFile(draft);
  }
}

async function readableFile(
  url: string,
  draft: FilePath,
  { reconfirm, nothing, ...options }: JsonDownloadOptions,
): Promise<{ file: File; value: unknown }> {
  for (;;) {
    const file = await attempt(url, files.temporary, draft, options);
    try {
      const value = await jsonIn(file, nothing);
      if (!nothing && isRefusal(value)) throw new SyntaxError(`Refused: ${url}`);
      return { file, value };
    } catch (error) {
      if (!reconfirm || !(await wantsAnotherTry())) throw error;
      await wait(25);
    }
  }
}

const wantsAnotherTry = async (): Promise<boolean> =>
  (await dialogs.confirm(
    'There seems to be an issue with downloading a form - was the internet connection interuppted? Would you like to try again?',
    'Error',
    'Yes,No',
  )) === 1;

/** For files that are only looked at: they are gone with the next start. */
export async function downloadTemporaryFile(
  url: string,
  { name = lastStep(url), ...options }: transfer.TransferOptions & { name?: string } = {},
): Promise<File> {
  return attempt(url, files.cache, filePath(name), options);
}

const lastStep = (url: string): string => new URL(url).pathname.split('/').findLast(Boolean) ?? '';

interface DownloadsOptions {
  onUpdate?: (done: number, total: number) => void;
  concurrency?: number;
}

/** Saves every name below an address under the same name in a folder. */
export async function downloadMultiple(
  baseURL: string,
  names: readonly string[] | Record<string, string>,
  folder: string,
  { onUpdate, concurrency = 3 }: DownloadsOptions = {},
): Promise<void> {
  const tasks = Object.values(names).map((name) => {
    const path = inFolder(folder, name);
    return () => download(baseURL + name, path);
  });
  await runPool(tasks, concurrency, onUpdate);
}
