import type { FilePath } from '../../platform/files/path';
import { dataFiles, writeFile } from './data-files';
import { readJson, writeJson } from './json-text';

/** A refusal that has been kept where the server may have nothing counts as that. */
export async function getJSON(path: FilePath, nothing?: object): Promise<unknown> {
  const value = await jsonIn(await dataFiles.snapshot(path), nothing);
  return nothing && isRefusal(value) ? nothing : value;
}

/** Whether the server has answered in words in place of a form's file. */
export const isRefusal = (value: unknown): boolean => typeof Object(value).error === 'string';

/** Whether a file holds what a form is drawn from. An empty answer or a refusal doesn't. */
export const isDefinition = (value: unknown): boolean => 'header' in Object(value);

/**
 * The value that a JSON file holds.
 * @param nothing stands for null, false and 0, which count as unreadable without it
 */
export async function jsonIn(file: File, nothing?: object): Promise<unknown> {
  const value = readJson(await file.text()) || nothing;
  if (!value) throw new SyntaxError(`Nothing in ${file.name}`);
  return value;
}

export const writeJSON = (folder: string, name: string, value: unknown): Promise<void> =>
  writeFile(folder, name, writeJson(value));
