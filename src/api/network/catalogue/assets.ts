import type { Id, Switch } from '../../../core/values';
import { type Asks, emptyOffLine, family, type Row, whenNew } from './command';
import type { ServerAttachment } from './company';

export interface Asset extends Row {
  id: Id;
  name: string;
  schemaID: Id;
  clientID: Id;
  zoneID: Id;
  locationID: Id;
}

export interface AssetRecord {
  id: Id;
  asset: Asset;
  /** The address of its cover photo. */
  imageURL: string;
  clientName: string | false;
  location: string | false;
  zoneValue: string;
  schemaId: Id;
  schemaAssetType: Id;
  /** The columns of the asset's type, and the choices of those that have any. */
  schemaTypeArray: Record<string, AssetColumn>;
  schemaEnums: Record<string, Choice[]>;
  schemaOptions: unknown;
  /** What it was after each change, and who made it. */
  historyData: (Row & { dateFormat: string; diff?: { __doneByUser?: string } })[];
}

/** Some answers name the type and the asset one way, some the other. */
export interface SavedAsset {
  assetID?: Id;
  schemaID?: Id;
  schemaId?: Id;
  data?: { id?: Id };
}

export interface AssetNote {
  /** Empty for the system's own. */
  userName: string;
  dateFormat: string;
  note: string;
}

export interface AssetColumn {
  id?: Id;
  title: string;
  /** The member of an asset that holds the column's value. */
  column: string;
  /** A digit: what kind of value it is. */
  type: string;
}

export interface Choice {
  value: string;
}

export interface AssetTypes {
  schemas: Record<string, { id: Id; title: string }>;
  /** By type, then by key. */
  cols: Record<string, Record<string, AssetColumn>>;
  /** By the column's key. */
  enums: Record<string, Choice[]>;
}

/** An asset as it is listed, with its custom columns. */
export interface ListedAsset extends Row {
  id: Id;
  schemaID: Id;
  /** In kilometres, when the list was asked for from a position. */
  __distance?: number | string;
}

export interface AssetFilter {
  clientID?: Id;
  locationID?: Id;
  zone?: string;
  latlng?: { latitude: number; longitude: number };
}

interface AssetsForForm {
  results: Asset[];
  schema: Record<string, Row>;
  schemaName: string;
}

interface Attachments {
  payload: Record<string, ServerAttachment>;
}

const register = family('assets');

/** The asset register. Off line all of it answers with an empty record. */
const ask = <Own extends unknown[], Reply = Row>(
  post: string,
  fields: (...own: Own) => Asks<Reply>,
) => emptyOffLine(register.repeatable.command(post, fields));

export const assetCommands = {
  getSchemas: ask('fetchSchemas', (): Asks<AssetTypes> => ({})),
  checkSchemaPermission: ask(
    'checkPermission',
    (schemaID: Id, permission: 'create' | 'update'): Asks<{ result: Switch }> => ({
      schemaID,
      permission,
    }),
  ),
  fetchByPage: ask(
    'fetchByPage',
    (
      page: number,
      schemaID: Id,
      query: string,
      extra: AssetFilter,
      amount?: number,
    ): Asks<{ results: ListedAsset[] }> => ({
      schemaID,
      page,
      query,
      amount: amount ?? 50,
      extra,
    }),
  ),
  fetch: ask(
    'fetchForForm',
    (schemaID: Id, clientID: Id, locationID: Id, zone: Id): Asks<AssetsForForm> => ({
      schemaID,
      clientID,
      locationID,
      zone,
    }),
  ),
  /** Type 0 lets the server find the asset's type. */
  getData: ask(
    'fetchAsset',
    (schemaID: Id, assetID: Id): Asks<AssetRecord> => ({ schemaID, assetID }),
  ),
  /** Asset 0 is a new one. */
  saveAsset: emptyOffLine(
    register.sent({ once: whenNew('assetID') }).command(
      'saveAsset',
      (schemaID: Id, assetID: Id, data: Row): Asks<SavedAsset> => ({
        schemaID,
        assetID,
        data,
      }),
    ),
  ),
  getPhotos: ask('getPhotos', (assetID: Id): Asks<Attachments> => ({ assetID })),
  getResources: ask('getResources', (assetID: Id): Asks<Attachments> => ({ assetID })),
  getNotes: ask('getNotes', (assetID: Id): Asks<{ payload: AssetNote[] }> => ({ assetID })),
  addNote: emptyOffLine(
    register.once.command(
      'addNote',
      (assetID: Id, note: string): Asks<AssetNote> => ({ assetID, note }),
    ),
  ),
};
