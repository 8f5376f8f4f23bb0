import { AssetRecordType, type JsonObject, type TLAssetId, type TLImageAsset } from 'tldraw';

interface Picture {
  name: string;
  src: string;
  w: number;
  h: number;
  meta?: JsonObject;
}

/** The address of a picture that is given as the base64 text of an SVG. */
export const pictureAddress = (picture: string): string => `data:image/svg+xml;base64,${picture}`;

/** A picture as drawings hold it, once for all its copies. */
export const pictureAsset = (id: TLAssetId, { meta = {}, ...props }: Picture): TLImageAsset =>
  AssetRecordType.create({
    ...{ id, type: 'image', meta },
    props: { ...props, fileSize: 1, mimeType: 'image/png', isAnimated: false },
  }) as TLImageAsset;
