/*
 * Follows a file from the chooser through the popup that asks for its name to the server, and back
 * into the answer, the count and the list of attachments. The form needs a saved record with a
 * server id first, because the upload is sent under that id.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { saved } from '../../../api/db/form/saved';
import { myNS } from '../../../namespace';
import { find, openPopups } from '../../../page-kit';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { answersTo, element, section, showForm } from '../../../testing/open-form';
import { openForm } from '../../open-form';

freshDevice();

let company: TestCompany;

beforeEach(async () => {
  company = await sampleCompany();
  myNS.session.companyID = 4120;
});
// Popups aren't part of the form's page, so any left open are closed here.
afterEach(() => {
  for (const popup of openPopups()) popup.close();
});

test('files go to the server with their names, and the answer lists them', async () => {
  const field = element('formAttachment', { question: 'Manuals' });
  // The server writes a record without entries as a list.
  const page = await showForm([section([field])], answersTo(field, { 0: { files: [] } }));
  const { insertID } = await saved.new.promise(null, 523, 1, 0, 'Ladders');
  // Gives the saved form the server id 40023, which the upload must carry as sfID.
  await saved.update.promise(insertID, { syncSFID: 40023 });
  Object.assign(openForm, { formSaveID: insertID, formGUID: crypto.randomUUID() });
  const count = (): string | null => find(page, '.formAttachment-count').textContent;

  const file = new File(['x'], 'Wiring plan.TXT');
  // The same file goes up twice and must make two entries, counted in the singular and then the
  // plural.
  for (const expected of ['1 Attachment', '2 Attachments']) {
    await userEvent.upload(find(page, '.formAttachment-import-file'), file);
    await expect.poll(() => openPopups().length).toBe(1);
    find<HTMLInputElement>(document, '#attachment_name').value = 'Plan';
    find(document, '.attachment-submit-upload').click();
    await expect.poll(count).toBe(expected);
  }
  const [asked] = await company.requests('form', 'uploadAttachmentV2');
  // The extension is what follows the last dot, in its own case: "Wiring plan.TXT" gives TXT.
  expect(asked?.fields).toMatchObject({ ext: 'TXT', sfID: '40023', global: 'true' });
  const { files } = openForm.getValue(field.id, 0) as { files: Record<string, { id: number }> };
  // The server's id is the key of the entry; the file's name in the company's folder is built from
  // it too.
  const [[id, entry] = []] = Object.entries(files);
  expect(entry).toEqual({
    ext: 'TXT',
    name: 'Plan',
    description: '',
    file: `${id}.TXT`,
    id: Number(id),
    isNew: true,
  });

  find(page, '.formAttachment-viewAttachments').click();
  await expect.poll(() => document.querySelectorAll('.attachment').length).toBe(2);
  const { dataset } = find(document, '.attachment');
  expect(dataset.file).toBe(`${company.address}file/company/4120/${id}.TXT`);
});
