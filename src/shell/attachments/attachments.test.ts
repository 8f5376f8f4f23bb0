/*
 * Exercises the attachment list and the uploader against a sample company whose server the tests
 * control. `company.reply` prepares an answer, `company.requests` tells what was asked, and
 * `company.stored` tells which files arrived. Uploads are driven as people would do it, by filling
 * in the popup's fields and tapping its buttons.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { NO_CONNECTION } from '../../api/network/errors';
import { myNS, quillavenState } from '../../namespace';
import { openPopups } from '../../page-kit';
import { fileChooser } from '../../platform/file-chooser';
import { allHeard } from '../../testing/all-heard';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { pickedFile } from '../../testing/lost-files';
import { attachmentlist } from './attachment-list';
import { AttachmentUploader, uploadAttachment } from './attachment-uploader';
import { pdfThumbnail } from './pdf-thumbnail';

const { createOption, render, openModal, closeModal } = attachmentlist;

/**
 * One page of 595 by 842 points, filled with red. The extension is in capitals so that the tests
 * also cover its case.
 */
const pdf = new File(
  [
    `%PDF-1.4
    1 0 obj <</Type /Catalog /Pages 2 0 R>> endobj
    2 0 obj <</Type /Pages /Kids [3 0 R] /Count 1>> endobj
    3 0 obj <</Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R>> endobj
    4 0 obj <</Length 30>> stream
1 0 0 rg 0 0 595 842 re f
endstream endobj
    trailer <</Root 1 0 R>>`,
  ],
  'Report.PDF',
);

let company: TestCompany;

beforeEach(async () => {
  freshDevice();
  // `tapUpload` takes the first button on the page, so a popup left by an earlier test would get
  // the tap.
  for (const popup of openPopups()) popup.close();
  company = await sampleCompany();
  myNS.session.companyID = 4120;
});

const element = <Type extends HTMLElement>(id: string): Type =>
  document.getElementById(`attachment_${id}`) as Type;
const tapUpload = (): void =>
  document.querySelector<HTMLElement>('.attachment-submit-upload')?.click();
/**
 * With "v2" the server's one answer is both the place for the file and the record of the
 * attachment.
 */
const command = {
  type: 'form',
  post: 'uploadAttachmentV2',
  __uploadAPI: 'v2',
  global: true,
  sfID: 0,
} as const;

// 595 × 0.75 is 446.25 and 842 × 0.75 is 631.5; the picture has the whole pixels, 446 by 631.
test("draws a PDF's first page at three quarters of its size", async () => {
  const image = new Image();
  image.src = await pdfThumbnail(pdf);
  await image.decode();
  expect([image.width, image.height]).toEqual([446, 631]);

  const canvas = document.createElement('canvas').getContext('2d') as CanvasRenderingContext2D;
  // The shift brings the picture's pixel (200, 300) to the canvas's corner, so the one pixel read
  // below lies well inside the page.
  canvas.drawImage(image, -200, -300);
  expect([...canvas.getImageData(0, 0, 1, 1).data]).toEqual([255, 0, 0, 255]);
  await expect(pdfThumbnail(new File(['no'], 'no.pdf'))).rejects.toThrow('PDF');
});

test('a file goes to the storage with its name, its notes and a picture of its first page', async () => {
  // The popup opens during this call, so its fields can be filled in right away.
  const stored = uploadAttachment(pdf, command);
  element<HTMLInputElement>('name').value = 'Gas test';
  element<HTMLTextAreaElement>('description').value = 'Both boilers';
  tapUpload();
  expect(await stored).toMatchObject({ name: 'Gas test', extension: 'pdf', file: /^\d+\.pdf$/ });
  expect(openPopups()).toEqual([]);

  const [file] = await company.stored();
  expect(await file?.content.text()).toBe(await pdf.text());
  const [slot] = await company.requests('form', 'uploadAttachmentV2');
  expect(slot?.fields).toMatchObject({ desc: 'Both boilers', ext: 'pdf', sfID: '0' });
  expect(slot?.fields.extra).toMatchObject({ thumb: /^data:image\/png/ });
});

test('a refusal is told as text, and the file can be sent again or left', async () => {
  const photo = new File(['x'], 'van.JPG');
  await company.reply('form', 'uploadAttachmentV2', { error: '<b>Full</b>' });
  const stored = uploadAttachment(photo, command);
  tapUpload();
  // The tags appear as written, which shows that the server's text isn't taken as markup.
  await expect.poll(() => element('submit_text').textContent).toBe('<b>Full</b>');
  // The prepared refusal served one request, so this try succeeds.
  tapUpload();
  expect(await stored).toMatchObject({ extension: 'jpg' });

  quillavenState.offlineMode = '1';
  const left = uploadAttachment(photo, command);
  tapUpload();
  await expect.poll(() => element('submit_text').textContent).toBe(NO_CONNECTION);
  document.querySelector<HTMLElement>('.attachment-submit-cancel')?.click();
  // Leaving rejects with the last refusal, here the one for being offline.
  await expect(left).rejects.toThrow(NO_CONNECTION);
});

// The small photo is still at hand after the phone loses it, while the film of 40 million bytes is
// not. Reading the film fails before a place is requested, so the count of requests stays at 1. It
// isn't a refusal by the server either, so leaving rejects with undefined.
test('what the phone loses while people type arrives all the same; a film has to be chosen again', async () => {
  const photo = await pickedFile('van.jpg', 'van');
  const stored = uploadAttachment(photo.file, command);
  await photo.lose();
  tapUpload();
  await stored;
  expect(await (await company.stored())[0]?.content.text()).toBe('van');

  const film = await pickedFile('van.mp4', new Uint8Array(40_000_000));
  const left = uploadAttachment(film.file, command);
  await film.lose();
  tapUpload();
  await expect.poll(() => element('submit_text').textContent).toContain('choose it again');
  document.querySelector<HTMLElement>('.attachment-submit-cancel')?.click();
  await expect(left).rejects.toBeUndefined();
  expect(await company.requests('form', 'uploadAttachmentV2')).toHaveLength(1);
});

test('after a broken line the file goes to the place that it has; one that was refused there gets another', async () => {
  // Without "v2" the place is requested by a command of its own, which is what `askedAfter`
  // counts.
  void uploadAttachment(new File(['x'], 'van.jpg'), { type: 'assets', post: 'addPhoto' });
  // Makes the next transfer fail and gives the number of places requested so far. The status is
  // emptied first, or the poll would be satisfied by the message of the try before.
  const askedAfter = async (reply: object): Promise<number> => {
    await company.reply('storage', 'attachment', reply);
    element('submit_text').textContent = '';
    tapUpload();
    await expect.poll(() => element('submit_text').textContent).toContain('please try again');
    return (await company.requests('upload', 'request')).length;
  };
  const nowhere = { movedTo: 'http://localhost:1/' };
  // The first try requests a place and the second uses it again, as a broken line leaves it valid.
  // A new name makes it unfit, so the count goes to 2. The 403 comes from that same place, which
  // is then forgotten, and the last tap requests the third.
  expect(await askedAfter(nowhere)).toBe(1);
  expect(await askedAfter(nowhere)).toBe(1);
  element<HTMLInputElement>('name').value = 'Van';
  expect(await askedAfter(nowhere)).toBe(2);
  expect(await askedAfter({ status: 403 })).toBe(2);
  tapUpload();
  await expect.poll(openPopups).toEqual([]);
  expect(await company.requests('upload', 'request')).toHaveLength(3);
  expect(await company.stored()).toHaveLength(1);
});

test('nothing is sent for people who left while the server looked for a place', async () => {
  await company.reply('form', 'uploadAttachmentV2', { held: true });
  const left = uploadAttachment(new File(['x'], 'van.jpg'), command);
  tapUpload();
  // Cancels only once the request is on its way; earlier, there would be no late answer to test.
  await expect.poll(() => company.requests('form', 'uploadAttachmentV2')).toHaveLength(1);
  document.querySelector<HTMLElement>('.attachment-submit-cancel')?.click();
  await expect(left).rejects.toBeUndefined();
  // The answer now comes to an upload that was aborted when its popup closed. Waiting until all is
  // heard gives a wrong transfer the chance to show.
  await company.release();
  await allHeard();
  expect(document.querySelector('.preloader')).toBeNull();
  expect(await company.stored()).toEqual([]);
});

test('a photo goes from the camera to the server; a cover needs no words', async () => {
  vi.spyOn(fileChooser, 'open').mockResolvedValue([new File(['x'], 'van.png')]);
  // A new object, because the uploader writes the picture's `ext` into the command it is given,
  // and `command` is shared by the tests.
  const { type, post, __uploadAPI } = command;
  const onSuccess = vi.fn();
  AttachmentUploader.openMenuPictureOptions(null, { type, post, __uploadAPI }, onSuccess);
  [...document.querySelectorAll<HTMLElement>('.choice')]
    .find(({ textContent }) => textContent === 'Take Photo')
    ?.click();
  // The popup comes after the picture has been chosen, which takes a moment even with the mock.
  await expect.poll(() => AttachmentUploader.modal).not.toBeNull();
  tapUpload();
  await expect.poll(() => onSuccess.mock.calls).toMatchObject([[{ extension: 'png' }]]);

  const cover = { ...command, coverPhoto: true };
  const name = { attachment_name: 'Image' };
  // Needs no tap: this popup starts sending as soon as it opens.
  AttachmentUploader.openUploadOnlyModal(cover, new File(['x'], 'van.png'), onSuccess, name);
  // The mock still holds the photo's call, so the last one is looked at.
  await expect.poll(() => onSuccess.mock.lastCall).toMatchObject([{ name: 'Image' }]);
  expect(AttachmentUploader.modal).toBeNull();
});

// The PDF's address is made from the company set before each test, 4120, and the id 7. Capitals in
// an extension make no difference.
test.each([
  ['https://files.example/Report.PDF', true, 'file/company-thumb/4120/7?ext=pdf'],
  ['https://files.example/Van.JPEG', true, 'https://files.example/Van.JPEG'],
  ['https://files.example/parts.csv', undefined, 'fi fi-csv'],
  ['https://files.example/readme', undefined, 'icon-document'],
])('%s is shown by a picture: %s, %s', (file, isImage, smallfile) => {
  const option = createOption(7, file, '', '', 0);
  expect(option.isImage).toBe(isImage);
  expect(option.smallfile).toContain(smallfile);
});

test('rows offer what is allowed, show text as text and open their file once', () => {
  // Keeps the browser from opening a tab and records the address.
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  const target = document.createElement('div');
  document.body.append(target);
  const { CAN_EDIT, CAN_PRINT, CAN_DELETE, CAN_EMAIL } = attachmentlist.flags;
  const all = CAN_EDIT | CAN_PRINT | CAN_DELETE | CAN_EMAIL;
  render(target, [createOption(1, 'https://a.example/1.csv', '<i>Parts</i>', '', all)]);
  // The second call adds to the same element. Its tap must still open one file, although `render`
  // has bound the click twice.
  render(target, [createOption(2, 'https://a.example/2.csv', 'Van', '', 0)], true);

  const [first, second] = target.querySelectorAll('li');
  expect(first?.querySelector('.item-title')?.textContent).toBe('<i>Parts</i>');
  const actions = [...(first?.querySelectorAll('[class^=swipeout-actions] a') ?? [])];
  // All four bits were given, yet three actions appear, as printing has none here.
  expect(actions.map(({ textContent }) => textContent)).toEqual(['Email', 'Edit', 'Delete']);
  expect(second?.querySelector('[class^=swipeout-actions] a')).toBeNull();
  second?.querySelector<HTMLElement>('.attachment')?.click();
  expect(open.mock.calls.map(([url]) => url)).toEqual(['https://a.example/2.csv']);
});

test('the popup finds attachments by their words', () => {
  const names = ['Gas test', 'Van'];
  openModal(names.map((name, id) => createOption(id, 'https://a.example/1.csv', name, '', 0)));
  const search = document.querySelector('#formResourceSearchBar input') as HTMLInputElement;
  search.value = 'gas';
  // Setting `value` from code fires no event, so the search has to be told.
  search.dispatchEvent(new Event('input', { bubbles: true }));
  const rows = [...document.querySelectorAll('#resourceListPage_content li')];
  // Rows that don't match are hidden but stay in the list.
  expect(rows.map((row) => row.checkVisibility())).toEqual([true, false]);
  closeModal();
  expect(openPopups()).toEqual([]);
});
