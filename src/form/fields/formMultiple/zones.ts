/** Lists whose options are the zones of a place that was picked in another field of the form. */

import { isSetId, sameId } from '../../../core/values';
import { dialogs } from '../../../platform/dialogs';
import { pickZone as pickFromPlace, type Zone } from '../../../shell/record-pickers/zone';
import { openForm } from '../../open-form';
import { tellChange } from '../enter-text';
import { fieldTypeOf } from '../field-type';
import type { ChoiceSettings } from './answer';
import { listOf, showChosen } from './controls';

const ZONES = '-1';

interface Datasource {
  /** The box that was tapped last. */
  activeElement: HTMLElement | null;
  callback(zone: Zone): void;
}

export const datasource: Datasource = {
  activeElement: null,

  /** Answers the field with a zone. */
  callback({ id: key, value }): void {
    const box = datasource.activeElement;
    const choice = box && openForm.getElement(box);
    const list = choice && listOf(choice);
    const answer = choice && openForm.storeData[choice.id]?.[choice.repeatedCount];
    if (!list || !answer) return;
    const isCleared = key === 'clear';
    // The assets of the place are listed anew although nothing is chosen.
    if (isCleared) list.dataset.assetClearMode = 'clear';
    answer.value = { other: {} };
    list.replaceChildren(new Option(isCleared ? '-' : value, String(key), true, true));
    showChosen(list);
    tellChange(list);
  },
};

export function keepBox(box: HTMLElement): void {
  datasource.activeElement = box;
  openForm.exec(box, pickZone);
}

export async function pickZone(box: HTMLElement): Promise<void> {
  const { id, repeatedCount } = openForm.getElement(box);
  if (!openForm.checkIfObjectIsValid(id, repeatedCount)) return;
  const { dataSource } = (openForm.formFlat[id]?.content ?? {}) as ChoiceSettings;
  if (String(dataSource) !== ZONES || box.querySelector('input:disabled')) return;
  const place = Object.values(openForm.formFlat).findLast(
    ({ objecttype, content }) =>
      fieldTypeOf(objecttype)?.isPlace && sameId(content.connectedZoneElement, id),
  );
  if (!place) {
    void dialogs.alert('Could not find attached CRM Location element.');
    return;
  }
  const [placeID] = openForm.objects.formObject.getValue(place.id, repeatedCount);
  if (!isSetId(placeID)) {
    void dialogs.alert('Please select a location.');
    return;
  }
  const { signal } = openForm;
  const zone = await pickFromPlace(placeID, true).catch(() => undefined);
  if (zone && !signal.aborted) datasource.callback(zone);
}
