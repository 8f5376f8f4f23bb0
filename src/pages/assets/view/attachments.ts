/*
 * Fills a tab with one asset's photos or documents and wires the buttons of the tab and its rows.
 * The server's entries are fetched in one go and kept by id as their rows are rendered, so that a
 * tap on a row's button can find its entry again. Uploading, editing and deleting are handed the
 * same reload function. That function is also stored by kind in a table of the module, through
 * which code elsewhere can refresh the tab that was drawn last.
 */
import { openOnline } from '../../../api/file/open-online';
import { assetCommands } from '../../../api/network/catalogue/assets';
import type { ServerAttachment } from '../../../api/network/catalogue/company';
import { downloadTemporaryFile } from '../../../api/network/download';
import type { Id } from '../../../core/values';
import { find, on, pageToShow } from '../../../page-kit';
import { extensionOf } from '../../../platform/files/content-type';
import type { Attachment } from '../../../shell/attachments/attachment-list';
import { AttachmentUploader } from '../../../shell/attachments/attachment-uploader';
import { deleteAttachment, editAttachment } from '../../../shell/attachments/change-attachment';
import { serverAttachment } from '../../../shell/attachments/server-attachment';
import tAttachmentRow from '../../../shell/attachments/tAttachmentRow.hbs';
import { ServerList } from '../../../shell/server-list';
import { printDocument } from '../../documents/print-document';
import tAssetAttachments from './tAssetAttachments.hbs';

/**
 * What differs between the two tabs: the request for the list, the command that an upload posts,
 * the words for the template, and whether rows can be emailed and printed.
 */
const kinds = {
  photos: {
    ask: assetCommands.getPhotos,
    post: 'addPhotoV2',
    areDocuments: false,
    names: { one: 'photo', several: 'photos' },
  },
  resources: {
    ask: assetCommands.getResources,
    post: 'addResourceV2',
    areDocuments: true,
    names: { one: 'document', several: 'documents' },
  },
};

/** Lists the entries of a tab on screen anew. */
const reloads: Partial<Record<keyof typeof kinds, () => void>> = {};
/**
 * Until a photo tab has been drawn the table has no function for it, and the call does nothing.
 */
const getPhotoList = (): void => reloads.photos?.();
const getResourceList = (): void => reloads.resources?.();

/** For whoever changes an asset's photos or documents from elsewhere. */
export const assetDetailViewPhotos = { open: getPhotoList, getPhotoList };
export const assetDetailViewResources = { open: getResourceList, getResourceList };

/** A tab of photos or documents. The function that it gives lists them anew. */
export function drawAttachments(
  tab: HTMLElement,
  assetID: Id,
  kind: keyof typeof kinds,
): () => void {
  const { ask, post, areDocuments, names } = kinds[kind];
  tab.innerHTML = tAssetAttachments(names);
  const shown = new Map<string, ServerAttachment>();
  const list = new ServerList<ServerAttachment>(find(tab, '.page-content'), {
    // An answer without a payload gives an empty list. `Object.values` takes an array as well as
    // an object keyed by id.
    fetch: async () => Object.values((await ask.promise(assetID, false)).payload ?? {}),
    renderRow(entry) {
      shown.set(String(entry.id), entry);
      return tAttachmentRow(attachmentRow(entry, areDocuments));
    },
    // All come at once.
    pageSize: Number.POSITIVE_INFINITY,
  });
  const reload = (): void => list.reload();
  // A button names its entry by `data-key` or else by `data-resourceid`. When nothing is found,
  // editing and printing do nothing.
  const entryOf = ({ dataset }: HTMLElement): ServerAttachment | undefined =>
    shown.get(dataset.key ?? dataset.resourceid ?? '');

  on(tab, 'click', '.fab', (_event, button) => {
    const command = { type: 'assets', post, assetID, __uploadAPI: 'v2' } as const;
    AttachmentUploader.openMenuPictureOptions(button, command, reload);
  });
  on(tab, 'click', '.attachment', (_event, row) => void openOnline(String(row.dataset.file)));
  on(tab, 'click', '.invoice-attachment-edit', (_event, action) => {
    const entry = entryOf(action);
    if (entry) editAttachment(entry, reload);
  });
  on(tab, 'click', '.invoice-attachment-delete', (_event, { dataset }) =>
    deleteAttachment(dataset.key ?? 0, reload),
  );
  on(tab, 'click', '.resource-email', async (_event, action) =>
    (await pageToShow('resourcelistPage')).emailModal(action),
  );
  on(tab, 'click', '.resource-print', (_event, action) => {
    const entry = entryOf(action);
    if (entry) void print(entry);
  });
  // A later tab of the same kind takes the place of an earlier one here.
  reloads[kind] = reload;
  return reload;
}

/**
 * Spreading `false` adds nothing, so a photo can be edited and deleted but gets neither `canEmail`
 * nor `canPrint`. A document gets `canEmail`, and `canPrint` too when its extension comes out as
 * "pdf".
 */
export function attachmentRow(entry: ServerAttachment, isDocument: boolean): Attachment {
  return {
    ...serverAttachment(entry),
    canEdit: true,
    canDelete: true,
    ...(isDocument && { canEmail: true }),
    ...(isDocument && extensionOf(entry.file) === 'pdf' && { canPrint: true }),
  };
}

/**
 * Defined below its use, which works because it is called on a tap, long after the module has run.
 */
const print = ({ serving, file }: ServerAttachment): Promise<void> =>
  printDocument(downloadTemporaryFile(serving, { name: file }), file);
