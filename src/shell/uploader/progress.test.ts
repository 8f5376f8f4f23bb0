/*
 * Plays one story through the upload queue, the ring, the popup and the forms list. The company
 * holds its answer to the first upload, so that the state with all bytes sent but nothing
 * confirmed lasts long enough to be looked at. Releasing the answer ends the story.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dataFiles } from '../../api/file-tree/data-files';
import { filePath } from '../../platform/files/path';
import { sampleCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { uploader } from './uploader';

beforeEach(() => {
  freshDevice();
  uploader.injectButton();
});
afterEach(() => {
  uploader.hideModal();
  uploader.removeButton();
});

const ring = (): HTMLElement => document.querySelector('.upload-ring') as HTMLElement;
const textOf = (element: Element): string => element.textContent.replace(/\s+/g, ' ').trim();
const lists = (): string[] =>
  [...document.querySelectorAll('#backgroundUploader .list')].map(textOf);

test('a tap on the ring shows what goes up, and the forms list tells of its own form', async () => {
  const company = await sampleCompany();
  await company.reply('file', 'inbox', { held: true, body: '{}' });
  const file = filePath('17.zip');
  await dataFiles.write(file, 'x'.repeat(1000));
  document.body.insertAdjacentHTML('beforeend', '<p id="submitted-text-sfid-7"></p>');
  // The ring is in the page from the start, but hidden while the queue isn't busy.
  expect(ring().hidden).toBe(true);

  const sent = vi.fn();
  const address = `${company.address}file/inbox`;
  const meta = { savedForm: 7, title: 'Submission <7>' };
  uploader.add('sfid-zip-7', address, file, {}, sent, undefined, undefined, true, meta);
  uploader.add('photo.jpg', address, file, {});
  // Checked without waiting: a refresh shows the button at once, and only its drawing is put off.
  expect(ring().checkVisibility()).toBe(true);
  ring().click();
  expect(lists()).toEqual(['Submission <7>', 'photo.jpg']);
  await vi.waitFor(() => expect(lists()[0]).toContain('Uploading file 100.00%'));
  const line = document.getElementById('submitted-text-sfid-7');
  expect(line?.textContent).toContain('Uploading file 100.00%');
  // One of two uploads is sent, a share of 0.5. The text follows up to 500 ms after a change,
  // hence the wait.
  await vi.waitFor(() => expect(textOf(ring())).toBe('50%'));

  uploader.remove('photo.jpg');
  await vi.waitFor(() => expect(lists()[1]).toBe('Nothing in the upload queue'));
  await company.release();
  await vi.waitFor(() => expect(sent).toHaveBeenCalled());
  await vi.waitFor(() => expect(lists()[0]).toBe('No active uploads'));
  line?.remove();
});
