import type { FilePath } from '../../platform/files/path';
import { dataFiles, writeFile } from './data-files';
import { readJson, writeJson } from './json-text';

export const getJSON = async (path: FilePath): Promise<unknown> =>
  jsonIn(await dataFiles.snapshot(path));

/** The value that a JSON file holds. Nothing, null, false or 0 count as unreadable. */
export async function jsonIn(file: File): Promise<unknown> {
  const value = readJson(await file.text());
  if (!value) throw new SyntaxError(`Nothing in ${file.name}`);
  return value;
}

export const writeJSON = (folder: string, name: string, value: unknown): Promise<void> =>
  writeFile(folder, name, writeJson(value));
