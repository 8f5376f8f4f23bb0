/*
 * Loads what the editor needs to show an asset: it asks for the permission first, then fetches the
 * data and flattens the answer into one record. A failed request ends in a catch that falls back
 * on a former record with its values blanked, or else tells people and returns undefined. A
 * refused permission is told at once and doesn't use the former record.
 */
import {
  type AssetColumn,
  type AssetRecord,
  assetCommands,
} from '../../../api/network/catalogue/assets';
import { errorAlert } from '../../../api/network/catalogue/notices';
import { type Id, isOn, isSetId } from '../../../core/values';
import { dialogs } from '../../../platform/dialogs';
import { NOT_TO_BE_HAD } from '../types/assetSchemaListPage';
import type { EditedColumn } from './column-input';

/** An asset as the editor shows it. */
export interface EditorRecord {
  id: Id;
  schemaID: Id;
  name: unknown;
  number: unknown;
  clientID: Id;
  clientName: string;
  locationID: Id;
  location: string;
  zoneID: Id;
  zoneValue: string;
  imageID: unknown;
  imageURL: string;
  latitude: unknown;
  longitude: unknown;
  altitude: unknown;
  /** What the type allows, as bits. */
  options: number;
  type: Id;
  fields: EditedColumn[];
}

/**
 * The asset, or an empty record for a new one. Nothing when people have been told why they can't edit it.
 * After a `former` asset of its type, a new one needs no server.
 */
export async function recordFor(
  schemaID: Id,
  assetID: Id,
  former?: EditorRecord,
): Promise<EditorRecord | undefined> {
  const permission = isSetId(assetID) ? 'update' : 'create';
  try {
    const { result } = await assetCommands.checkSchemaPermission.promise(schemaID, permission);
    if (!isOn(result)) {
      const text = `You do not have \`${permission}\` access for this asset type.`;
      void dialogs.alert(text, 'Incorrect Permissions.');
      return;
    }
    const record = await assetCommands.getData.promise(schemaID, assetID);
    // Thrown to land in the catch below, so an answer without an asset counts as a failure.
    if (!record.asset) throw new Error(NOT_TO_BE_HAD);
    return editorRecord(record as AssetRecord, schemaID);
  } catch (reason) {
    if (former) return emptied(former);
    errorAlert(reason);
  }
}

/**
 * Blanks the values in copies of the columns, so the former record stays as it was. The id, name,
 * client and position are left undefined, which the cast hides from the type checker.
 */
function emptied({ schemaID, options, type, fields }: EditorRecord): EditorRecord {
  const columns = fields.map((column) => ({ ...column, value: '' }));
  return { schemaID, options, type, fields: columns } as EditorRecord;
}

/**
 * A key of schemaTypeArray is also the key of the value in the asset, while choices are found by
 * the column's id: key "c1" with id 7 reads asset.c1 and schemaEnums["7"].
 */
function editorRecord(record: AssetRecord, schemaID: Id): EditorRecord {
  const { asset, schemaTypeArray, schemaEnums } = record;
  const { name, number, clientID, zoneID, locationID, imageID, latitude, longitude, altitude } =
    asset;
  return {
    name,
    number,
    clientID,
    zoneID,
    locationID,
    imageID,
    latitude,
    longitude,
    altitude,
    id: record.id,
    schemaID: asset.schemaID || schemaID,
    options: Number(record.schemaOptions),
    imageURL: record.imageURL,
    type: record.schemaAssetType,
    clientName: record.clientName || '',
    location: record.location || '',
    zoneValue: record.zoneValue,
    fields: Object.entries(schemaTypeArray ?? {}).map(([key, column]: [string, AssetColumn]) => ({
      ...column,
      enums: schemaEnums?.[String(column.id)],
      value: asset[key],
    })),
  };
}
