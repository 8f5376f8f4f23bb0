import type { AssetColumn, ListedAsset } from '../../../api/network/catalogue/assets';
import { listedValue } from '../column-values';
import tAssetDetailList from './tAssetDetailList.hbs';

/** A row of the list, with a line for each of the type's own columns. */
export function assetRow(asset: ListedAsset, columns: Record<string, AssetColumn>): string {
  const { id, schemaID, number, name, companyName, zoneValue, __distance } = asset;
  const { address1, address2, city, postcode } = asset;
  const own = Object.values(columns).map(
    (column) => [column.title, listedValue(column, asset[column.column])] as const,
  );
  const lines = [
    ['Register ID', id],
    ['Asset ID', number],
    ['Name', name],
    ['Client', companyName],
    ['Location', [address1, address2, city, postcode].filter(Boolean).join(' ')],
    ['Zone', zoneValue],
    // Of two columns with one title the later counts.
    ...new Map(own),
    ...(__distance == null ? [] : [['Distance', distanceText(Number(__distance))]]),
  ];
  return tAssetDetailList({
    id,
    schemaID,
    lines: lines.map(([label, value]) => ({ label, value })),
  });
}

function distanceText(kilometres: number): string {
  const rounded = kilometres.toFixed(2);
  return Number(rounded) < 0.01 ? 'Close (<10m)' : `${rounded}km`;
}
