import type { FilePath } from '../../platform/files/path';
import { dataFiles } from './data-files';
import { readJson, writeJson } from './json-text';

/** Reads a JSON file. One that holds nothing, null, false or 0 counts as unreadable. */
export async function getJSON(path: FilePath): Promise<unknown> {
  const value = readJson(await (await dataFiles.read(path)).text());
  if (!value) throw new SyntaxError(`Nothing in ${path}`);
  return value;
}

export const writeJSON = (path: FilePath, value: unknown): Promise<void> =>
  dataFiles.write(path, writeJson(value));
