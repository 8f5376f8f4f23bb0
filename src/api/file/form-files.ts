import { type Id, isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import type { FilePath } from '../../platform/files/path';
import { getJSON, isDefinition } from '../file-tree/json-file';
import { paths } from '../file-tree/paths';
import { downloadJSON } from '../network/download';

/** A form's definition. */
export const loadForm = (formID: Id): Promise<unknown> =>
  keptOrDownloaded(paths.load.form(formID), paths.url.form(formID));

export const loadFormEvent = (formID: Id): Promise<unknown> =>
  keptOrDownloaded(paths.load.formEvent(formID), paths.url.formEvent(formID), {});

/** The answers that a new form begins with; the server may have none. */
export const loadFormDefault = (formID: Id): Promise<unknown> =>
  keptOrDownloaded(paths.load.formDefault(formID), paths.url.formDefault(formID), {});

/** The same for who doesn't wait for the server. */
export const storedFormDefault = (formID: Id): Promise<unknown> =>
  getJSON(paths.load.formDefault(formID), {});

/** Off line a file that isn't on the device stays missing. */
async function keptOrDownloaded(path: FilePath, url: string, nothing?: object): Promise<unknown> {
  try {
    const kept = await getJSON(path, nothing);
    // An empty answer, or a refusal, may have been kept in the place of a form's definition.
    if (!nothing && !isDefinition(kept)) throw new SyntaxError(`No form in ${path}`);
    return kept;
  } catch (error) {
    if (isOn(quillavenState.offlineMode)) throw error;
    await downloadJSON(url, path, { reconfirm: false, nothing });
    return getJSON(path, nothing);
  }
}
