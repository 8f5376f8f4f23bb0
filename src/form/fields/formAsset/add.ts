/** Assets become rows of a table: those that are found, brought in and newly made. */
import { log_form_error } from '../../../api/base/log-error';
import { type Asset, assetCommands, type SavedAsset } from '../../../api/network/catalogue/assets';
import { tellFailure } from '../../../api/network/catalogue/notices';
import { isSetId } from '../../../core/values';
import { pageToShow } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { addEntry, entriesAt } from '../../behaviour/repeats/entries';
import { countIn } from '../../behaviour/repeats/follow-up';
import { flushPending } from '../../effects';
import { openForm } from '../../open-form';
import { sameAnswer } from '../../opening';
import { type Instance, listed } from '../../types';
import { fillEditor } from './fill-editor';
import { marksOf } from './marks';
import { fillFrom, loadAsset, settingsOf, whereaboutsOf } from './register';
import { drawBody, tableAround } from './table';

/** Enters an asset into the answer of the table around a node. Whoever calls draws it. */
export function appendDataRow(node: Element, asset: Asset, wantedKey?: string): string | undefined {
  return enter(tableAround(node), asset, wantedKey);
}

function enter(
  { id, repeatedCount }: Instance,
  asset: Asset,
  wantedKey?: string,
): string | undefined {
  const table = openForm.formFlat[id];
  if (!table) return undefined;
  const key = addEntry(table, repeatedCount, wantedKey);
  entriesAt(id, repeatedCount)[key] = asset.id;
  marksOf({ id, repeatedCount })[key] = 1;
  fillFrom(asset, { id, repeatedCount: key });
  return key;
}

/** Gives each of these assets a row. */
export function addRows(table: Instance, found: Asset[]): void {
  // What has just been typed stands in rows that are drawn anew.
  flushPending();
  const keys = found.map((asset) => enter(table, asset));
  drawBody(table);
  const { id, repeatedCount } = table;
  openForm.objects.formCalculate.handle(id, repeatedCount);
  for (const key of keys) {
    for (const child of listed(openForm.formFlat[id]?.children)) countIn(child, key ?? 0);
  }
}

/** Lets people pick an asset, which the company then has at the client's. */
export async function importExisting(button: HTMLElement): Promise<void> {
  const table = tableAround(button);
  const { clientID, locationID } = whereaboutsOf(table);
  if (!isSetId(clientID)) {
    void dialogs.alert('Please select a client before importing an asset.', 'Error');
    return;
  }
  const isThere = sameAnswer(table);
  const register = await pageToShow('assetDetailListPage').catch(() => {});
  try {
    const picked = await register?.openModal(settingsOf(table.id).schemaID);
    if (!picked) return;
    const { schemaID, assetID } = picked;
    const place = { clientID, clientLocationID: locationID };
    await assetCommands.saveAsset.promise(schemaID, assetID, place);
    const asset = await loadAsset(schemaID, assetID);
    if (asset && isThere()) addRows(table, [asset]);
  } catch (reason) {
    tell(reason);
  }
}

/** There is no reason when people have just left the list. */
function tell(reason: unknown): void {
  log_form_error(reason);
  tellFailure(reason);
}

interface NewAsset {
  /** The button that opened the editor: its table gets what is saved there. */
  selected: HTMLElement | null;
  callback(saved: SavedAsset): Promise<void>;
}

export const newasset: NewAsset = {
  selected: null,
  async callback(saved): Promise<void> {
    const { selected } = newasset;
    if (selected) await addSaved(tableAround(selected), saved);
  },
};

async function addSaved(
  table: Instance,
  { schemaID, schemaId, assetID, data }: SavedAsset,
): Promise<void> {
  const id = assetID ?? data?.id;
  if (!isSetId(id)) return;
  const isThere = sameAnswer(table);
  try {
    const asset = await loadAsset(schemaID ?? schemaId ?? settingsOf(table.id).schemaID, id);
    if (asset && isThere()) addRows(table, [asset]);
  } catch (reason) {
    tell(reason);
  }
}

/** Lets people make new assets of the client's. */
export async function createNew(button: HTMLElement): Promise<void> {
  const table = tableAround(button);
  const { signal } = openForm;
  newasset.selected = button;
  // The server may confirm an asset only when people are at another table, or in another form.
  newasset.callback = async (saved) => {
    if (!signal.aborted) await addSaved(table, saved);
  };
  const whereabouts = whereaboutsOf(table);
  const editor = await pageToShow('assetDetailEditPage').catch(() => {});
  if (!editor) return;
  await editor.openModal(settingsOf(table.id).schemaID, 0, newasset.callback);
  await fillEditor(editor, whereabouts);
}
