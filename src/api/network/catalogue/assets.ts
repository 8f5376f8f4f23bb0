import type { Id } from '../../../core/values';
import { type Asks, emptyOffLine, family, type Row, whenNew } from './command';

export interface Asset extends Row {
  id: Id;
  name: string;
  schemaID: Id;
  clientID: Id;
  zoneID: Id;
  locationID: Id;
}

interface AssetRecord {
  id: Id;
  asset: Asset;
  zoneValue: string;
  schemaId: Id;
  /** The columns of the asset's type, and the choices of those that have any. */
  schemaTypeArray: unknown;
  schemaEnums: Row;
  schemaOptions: unknown;
}

interface AssetTypes {
  schemas: Row;
  /** By type. */
  cols: Row;
  /** By column. */
  enums: Row;
}

interface AssetsForForm {
  results: Asset[];
  schema: Record<string, Row>;
  schemaName: string;
}

const register = family('assets');

/** The asset register. Off line all of it answers with an empty record. */
const ask = <Own extends unknown[], Reply = Row>(
  post: string,
  fields: (...own: Own) => Asks<Reply>,
) => emptyOffLine(register.command(post, fields));

export const assets = {
  getSchemas: ask('fetchSchemas', (): Asks<AssetTypes> => ({})),
  checkSchemaPermission: ask(
    'checkPermission',
    (schemaID: Id, permission: 'create' | 'update'): Asks<{ result: boolean }> => ({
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
      extra: Row,
      amount?: number,
    ): Asks<{ results: Row[] }> => ({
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
      (schemaID: Id, assetID: Id, data: Row): Asks<{ assetID: Id }> => ({
        schemaID,
        assetID,
        data,
      }),
    ),
  ),
  getPhotos: ask('getPhotos', (assetID: Id): Asks<{ payload: Row[] }> => ({ assetID })),
  getResources: ask('getResources', (assetID: Id): Asks<{ payload: Row[] }> => ({ assetID })),
  getNotes: ask('getNotes', (assetID: Id): Asks<{ payload: Row[] }> => ({ assetID })),
  addNote: emptyOffLine(
    register.once.command('addNote', (assetID: Id, note: string) => ({ assetID, note })),
  ),
};
