/*
 * Shows what an asset's record says and how it has changed. `drawDetails` lays out the frame, and
 * the two `open` methods each fill an area that they are given from a record already fetched, so
 * nothing here asks the server. Both mix fixed columns with the company's own, which come in as
 * `columns`.
 */
import type { AssetColumn, AssetRecord } from '../../../api/network/catalogue/assets';
import { categoryText, columnText, listedValue } from '../column-values';
import { showSmallMap } from '../small-map';
import tAssetDetailHistoryViewRows from './tAssetDetailHistoryViewRows.hbs';
import tAssetDetailView from './tAssetDetailView.hbs';
import tAssetFacts from './tAssetFacts.hbs';

type Columns = Record<string, AssetColumn>;

/** The places of what the record says and of its changes. */
export function drawDetails(pane: HTMLElement): undefined {
  // Gives no function for listing anew, unlike the tabs that fetch their own entries.
  pane.innerHTML = tAssetFacts();
}

export const assetDetailViewDetails = {
  open(area: HTMLElement, record: AssetRecord, columns: Columns, isInPopup: boolean): void {
    const { latitude, longitude } = record.asset;
    // Missing or unreadable coordinates become 0, and 0/0 counts as no place. A latitude of 0 with
    // a longitude of 12 still counts as one.
    const place = { lat: Number(latitude) || 0, lng: Number(longitude) || 0 };
    const hasPlace = place.lat !== 0 || place.lng !== 0;
    area.innerHTML = tAssetDetailView({
      imageURL: record.imageURL,
      facts: [...factsOf(record, columns)].map(([label, value]) => ({ label, value })),
      canEdit: !isInPopup,
      hasPlace,
    });
    const box = area.querySelector<HTMLElement>('.asset-map');
    if (box) void showSmallMap(box, () => place, { draggable: false });
  },
};

/** By their labels: a column of the company's may take the place of one of ours. */
function factsOf(record: AssetRecord, columns: Columns): Map<string, unknown> {
  const { asset } = record;
  // A repeated label keeps its first position and takes the last value. A company column titled
  // "Name" therefore shows its value in third place, while one titled "Altitude" gives way to the
  // asset's own altitude, which comes later.
  return new Map<string, unknown>([
    ['Register ID', record.id],
    ['Asset ID', asset.number],
    ['Name', asset.name],
    ['Client Name', record.clientName || ''],
    ['Location', record.location || ''],
    ['Zone', record.zoneValue],
    ['Category', categoryText(record.schemaAssetType)],
    ...Object.values(columns).map(
      (column) => [column.title, columnText(column, asset[column.column])] as const,
    ),
    ['Longitude', asset.longitude],
    ['Latitude', asset.latitude],
    ['Altitude', asset.altitude],
  ]);
}

export const assetDetailViewChangeLog = {
  open(area: HTMLElement, { historyData }: AssetRecord, columns: Columns): void {
    // Headings and values are both made from this one array, so they stay in step.
    const shown: Pick<AssetColumn, 'title' | 'column' | 'type'>[] = [
      { title: 'Asset ID', column: 'number', type: '' },
      { title: 'Client', column: 'client', type: '' },
      { title: 'Location', column: 'location', type: '' },
      ...Object.values(columns),
      { title: 'Longitude', column: 'longitude', type: '' },
      { title: 'Latitude', column: 'latitude', type: '' },
      { title: 'Altitude', column: 'altitude', type: '' },
    ];
    // A record without history gives no rows, and a change without `diff` leaves its author
    // undefined.
    area.innerHTML = tAssetDetailHistoryViewRows({
      columns: shown,
      changes: Object.values(historyData ?? []).map((change) => ({
        when: change.dateFormat,
        values: shown.map((column) => listedValue(column, change[column.column])),
        who: change.diff?.__doneByUser,
      })),
    });
  },
};
