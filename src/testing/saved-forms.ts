import { api } from '../api';
import { access, update } from '../api/db/form/catalogue';
import { saved } from '../api/db/form/saved';
import { dataFiles, inFolder } from '../api/file-tree/data-files';
import { myNS, quillaven, quillavenState } from '../namespace';
import { digest } from '../platform/digest';
import { currentSession } from '../records/session';
import { sampleCompany, type TestCompany } from './company';
import { freshDevice } from './device';

/** A new device, once for each test file, on which Sam of the sample company may fill in these forms. */
export async function deviceWithForms(forms: Record<number, object>): Promise<void> {
  freshDevice();
  quillaven.api = { ...api } as typeof quillaven.api;
  Object.assign(myNS.session, { userID: 31, companyID: 4120 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  const rows = Object.entries(forms).map(([id, form]) => ({ id, deleted: 0, ...form }));
  await update.all(currentSession(), rows);
  await access.update(forms);
}

/** Another sample company, for a device that has no saved forms any more. */
export async function newCompany(): Promise<TestCompany> {
  quillavenState.offlineMode = false;
  for (const { id } of Object.values(await saved.list.promise())) await saved.delete.promise(id);
  return sampleCompany();
}

/** A form that was saved on this device: its row with these columns, its folder with these files. */
export async function saveForm(
  formID: number,
  files: Record<string, string>,
  columns: Record<string, string | number> = {},
): Promise<{ id: number; storeID: string }> {
  const { insertID: id, timestamp: storeID } = await saved.new.promise(null, formID, 1, 0);
  const contentHash = await digest('sha256', files['data.json'] ?? '');
  await saved.update.promise(id, { contentHash, ...columns });
  for (const [name, text] of Object.entries(files)) {
    await dataFiles.write(inFolder(storeID, name), text);
  }
  return { id, storeID };
}
