/** The photo by which people know the asset in the register. */
import type { Id } from '../../../core/values';
import { HeldFile } from '../../../platform/files/held-file';
import { pageAddress } from '../../../platform/files/page-address';
import { AttachmentUploader } from '../../../shell/attachments/attachment-uploader';
import { offerPictures } from '../../../shell/attachments/picture-menu';

/** Lets people take or choose it, and shows it on the tile that they tapped. */
export function takeCover(
  tile: HTMLElement,
  signal: AbortSignal,
  take: (photo: HeldFile) => void,
): void {
  offerPictures((picture) => {
    if (!tile.isConnected) return;
    const image = new Image();
    image.src = pageAddress(picture, signal);
    image.alt = '';
    tile.replaceChildren(image);
    take(new HeldFile(picture));
  });
}

/** Rejects when people leave it; the photo stays in the form for another try. */
export function uploadCover(assetID: Id, photo: HeldFile): Promise<void> {
  const command = { type: 'assets', post: 'addPhotoV2', assetID, coverPhoto: true } as const;
  return new Promise((resolve, reject) => {
    const { modal } = AttachmentUploader.openUploadOnlyModal(
      { ...command, __uploadAPI: 'v2' },
      photo,
      () => resolve(),
      { attachment_name: 'Image' },
    );
    void modal?.closed.then(() => reject());
  });
}
