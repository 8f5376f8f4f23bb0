/** The assets that the register has where the form is about. */
import { assetCommands } from '../../../api/network/catalogue/assets';
import { date, dateFormat } from '../../../core/dates';
import { latestOfEach } from '../../../core/latest';
import { isSetId, sameId } from '../../../core/values';
import { dialogs } from '../../../platform/dialogs';
import { entriesAt } from '../../behaviour/repeats/entries';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import { sameAnswer } from '../../opening';
import type { AnswerRecord } from '../../types';
import { listed } from '../../types';
import { fieldTypeOf } from '../field-type';
import { addRows } from './add';
import { type AssetSettings, settingsOf, whereaboutsOf } from './register';
import { tableAround } from './table';

/** A new client, place or zone has other assets. */
export function tellAssetFields(control: HTMLInputElement | HTMLSelectElement): void {
  // A field without a set id starts no lookup, so emptying it leaves the rows as they are.
  if (!isSetId(control.value)) return;
  // Inputs skip this check. For a list it comes after the id check because isAnswered uses up the
  // clear mode.
  if (control instanceof HTMLSelectElement && !isAnswered(control)) return;
  const { id: source, repeatedCount } = openForm.getElement(control);
  for (const { id, objecttype, content } of Object.values(openForm.formFlat)) {
    if (!fieldTypeOf(objecttype)?.holdsAssets) continue;
    const { connectedCRMElement, connectedLocationElement, connectedZoneElement } =
      content as AssetSettings;
    const sources = [connectedCRMElement, connectedLocationElement, connectedZoneElement];
    if (!sources.some((element) => sameId(element, source))) continue;
    // The table may have copies of its own. Without a matching index, copy 0 is told.
    const index = openForm.objects.formObject.getRepeatedIndex(id, repeatedCount) || 0;
    containerOf(id, index)?.dispatchEvent(new CustomEvent('fetch-assets', { bubbles: true }));
  }
}

/** A zone that has just been cleared counts as well: the assets of the whole place are back. */
function isAnswered(list: HTMLSelectElement): boolean {
  const isCleared = list.dataset.assetClearMode === 'clear';
  // Removing the mode makes a cleared zone count once: the next change to '-' is no answer.
  delete list.dataset.assetClearMode;
  return isCleared || !['', '-'].includes(list.selectedOptions[0]?.text ?? '');
}

/** By the table's answer. What is found for an older question is somebody else's. */
const askingFor = latestOfEach<AnswerRecord>();

export async function fetchAssets(container: HTMLElement): Promise<void> {
  const table = tableAround(container);
  const { id, repeatedCount } = table;
  const answer = openForm.storeData[id]?.[repeatedCount];
  if (!answer) return;
  // Beginning a lookup aborts the one still running for the same answer, so the last question wins
  // whatever the order of the replies. Other tables have their own answer and are left alone.
  const signal = askingFor(answer).begin();
  const isThere = sameAnswer(table);
  const isWanted = (): boolean => isThere() && !signal.aborted;

  const { schemaID, question: title } = settingsOf(id);
  const { clientID, locationID, zone } = whereaboutsOf(table);
  const reply = await assetCommands.fetch
    .promise(schemaID, clientID, locationID, zone)
    .catch(() => {});
  // A failed lookup gives undefined and leaves the table untouched. An empty list of results goes
  // on, so Replace can leave the table without rows.
  if (!reply?.results || !isWanted()) return;
  const { hasRepeatedEntries, clearRepeatable } = openForm.objects.formObject;
  if (hasRepeatedEntries(id, repeatedCount)) {
    const choice = await dialogs.confirm(
      `Replace existing data for asset type "${reply.schemaName}" for question "${title}" with new selection, or Add new selection to existing data.`,
      'Changing Data',
      'Replace,Add',
    );
    // The dialog may stay open for long, and by then the form or the client may have changed.
    // Checking again keeps clearRepeatable from emptying an answer that this reply no longer fits.
    if (!isWanted()) return;
    if (choice === 1) clearRepeatable(id, repeatedCount);
  }

  // Read only after clearing. With 7 and 8 in the table and 8 and 9 found, Replace gives 8 and 9,
  // while Add brings in just 9.
  const known = new Set(Object.values(entriesAt(id, repeatedCount)).map(String));
  // Set.add returns the set, which is truthy, so an asset passes and is noted in one go. A second
  // '7' after 7 is dropped.
  const found = listed(reply.results).filter(
    (asset) => !known.has(String(asset.id)) && known.add(String(asset.id)),
  );
  const dates = Object.entries(reply.schema ?? {}).filter(([, { type }]) => String(type) === DATE);
  // The dates are changed in the reply's own records, and this has to happen before addRows fills
  // the fields from them.
  for (const asset of found) {
    for (const [name] of dates) asset[name] = dateText(asset[name]);
  }
  addRows(table, found);
}

/** The register's code for columns with dates, which are in unix seconds. */
const DATE = '1';

/** 0 stands for no date. */
const dateText = (value: unknown): unknown =>
  Number(value) ? date(dateFormat(), Number(value)) : isSetId(value) ? value : '';
