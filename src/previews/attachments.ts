/*
 * Shows the ways the app handles files, using resources of the sample company: a list of
 * attachments, a PDF in the viewer, and a page that uploads a chosen file. The list and the PDF
 * take their addresses from the same paths helper, while the upload starts from a click and ends
 * in a toast.
 */
import { paths } from '../api/file-tree/paths';
import { GLOBAL_TOAST, on, pages } from '../page-kit';
import { fileChooser } from '../platform/file-chooser';
import { attachmentlist } from '../shell/attachments/attachment-list';
import { uploadAttachment } from '../shell/attachments/attachment-uploader';
import { showPdf } from '../shell/pdf-viewer/pdf-viewer';
import { pageBar } from './page-markup';

const { flags, createOption, openModal } = attachmentlist;

/** Files of the sample company. */
export function showAttachments(): void {
  // The flags are bits, joined so that each attachment below may be edited, deleted and e-mailed.
  const all = flags.CAN_EDIT | flags.CAN_DELETE | flags.CAN_EMAIL;
  const option = (id: number, file: string, name: string, description = '') =>
    createOption(id, paths.url.resource(file), name, description, all);
  openModal([
    option(4001, 'error-codes.pdf', 'Hot water units: error codes'),
    option(4002, 'rosewood-floor-plan.png', 'Floor plan', 'Ground floor with all stopcocks'),
    option(4003, 'tap-before.jpg', 'Leaking tap', 'Kitchen of 12B, before the repair'),
    option(4004, 'parts.csv', 'Parts used'),
    option(4005, 'terms.docx', 'Terms', 'As agreed with the strata manager'),
  ]);
}

export async function showManual(): Promise<void> {
  // The PDF is fetched whole and handed to the viewer as a blob, not as an address.
  const answer = await fetch(paths.url.resource('error-codes.pdf'));
  await showPdf(await answer.blob(), 'Hot water units: error codes');
}

export function showUpload(): void {
  const { element } = pages.open(
    'upload',
    `<div class="page">${pageBar('Upload')}
      <div class="block"><button type="button" class="button button-wide">Choose a file</button></div></div>`,
  );
  // The handler is tied to the element of the page just opened, so the page must be open first.
  on(element, 'click', '.button', uploadFile);
}

async function uploadFile(): Promise<void> {
  const [file] = await fileChooser.open();
  // An empty choice gives no first file, and nothing is sent.
  if (!file) return;
  const command = { type: 'form', post: 'uploadAttachmentV2', __uploadAPI: 'v2' } as const;
  // The toast prefers the name that comes back and falls back on the chosen file's own. A failed
  // upload ends in the empty handler, without a toast from here.
  uploadAttachment(file, command).then(
    ({ name }) => GLOBAL_TOAST.show(`Attached: ${name || file.name}`),
    () => {},
  );
}
