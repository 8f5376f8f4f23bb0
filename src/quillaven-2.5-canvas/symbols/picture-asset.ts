import {
  AssetRecordType,
  type Editor,
  type JsonObject,
  type TLAssetId,
  type TLImageAsset,
} from 'tldraw';

interface Picture {
  name: string;
  src: string;
  w: number;
  h: number;
  meta?: JsonObject;
}

/** A picture as drawings hold it, once for all its copies. */
export const pictureAsset = (id: TLAssetId, { meta = {}, ...props }: Picture): TLImageAsset =>
  AssetRecordType.create({
    id,
    type: 'image',
    meta,
    props: { ...props, fileSize: 1, mimeType: 'image/png', isAnimated: false },
  }) as TLImageAsset;

/** Makes every tap on the sheet place this picture. */
export function placeWith(
  editor: Editor,
  tool: string,
  picture: TLImageAsset,
  choice: Record<string, string>,
): void {
  editor.run(() => {
    if (!editor.getAsset(picture.id)) editor.createAssets([picture]);
    // An open menu would take the first tap for itself.
    editor.menus.clearOpenMenus();
    editor.setCurrentTool('select');
    editor.setCurrentTool(tool, { assetId: picture.id, ...choice });
  });
}
