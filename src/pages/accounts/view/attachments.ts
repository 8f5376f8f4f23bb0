/*
 * Fills the attachments tab of the document in view and handles opening, editing, deleting and
 * adding attachments. `loadAttachments` fetches the list, keeps it in the shared `viewing` state
 * and draws it. Edit, delete and upload each pass on a callback that loads the list again, so the
 * tab follows the server and isn't patched by hand.
 */
import { openOnline } from '../../../api/file/open-online';
import { accountCommands } from '../../../api/network/catalogue/accounts';
import { Latest } from '../../../core/latest';
import { sameId } from '../../../core/values';
import { find } from '../../../page-kit';
import { AttachmentUploader } from '../../../shell/attachments/attachment-uploader';
import { deleteAttachment, editAttachment } from '../../../shell/attachments/change-attachment';
import { serverAttachment } from '../../../shell/attachments/server-attachment';
import { ask } from '../ask';
import template_invoice_attachment from './template_invoice_attachment.hbs';
import { screen, viewing } from './viewing';

const listing = new Latest();

export async function loadAttachments(): Promise<void> {
  const signal = listing.begin();
  const tab = screen()?.querySelector<HTMLElement>('#invoice-view-attachments .page-content');
  const reply = await ask(accountCommands.invoice.fetchAttachments, viewing.id);
  // Without a reply, with the tab gone from the document, or once a later call has taken over,
  // both the stored attachments and the screen stay as they were.
  if (!reply || !tab?.isConnected || signal.aborted) return;
  viewing.attachments = reply.res ?? [];
  const rows = Object.values(viewing.attachments).map(serverAttachment);
  find(tab, '.list').innerHTML = template_invoice_attachment(rows);
  find(tab, '.searchbar-not-found').hidden = rows.length > 0;
}

export const invoiceOpenAttachment = (address: string): Promise<void> => openOnline(address);

/** What a swipe over an attachment offers. The action names it by its key. */
export const attachmentList = {
  edit({ dataset }: HTMLElement): void {
    const id = dataset.key ?? '';
    const known = Object.values(viewing.attachments).find((attachment) =>
      sameId(attachment.id, id),
    );
    // If the key matches no loaded attachment, the editor gets a record that holds the id alone.
    editAttachment(known ?? { id }, loadAttachments);
  },

  delete: ({ dataset }: HTMLElement): Promise<void> =>
    deleteAttachment(dataset.key ?? '', loadAttachments),
};

export function offerPhoto(button: HTMLElement): void {
  // The document's id is fixed at this moment, so opening another document later doesn't redirect
  // the picture.
  const command = {
    type: 'crm/invoice',
    post: 'uploadAttachmentV2',
    invoiceID: viewing.id,
    __uploadAPI: 'v2' as const,
  };
  AttachmentUploader.openMenuPictureOptions(button, command, onAttachmentUploadSuccess);
}

export const onAttachmentUploadSuccess = (): void => void loadAttachments();
