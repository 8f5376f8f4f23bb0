import { errorAlert } from '../../../api/network/catalogue/notices';
import { Latest } from '../../../core/latest';
import type { Id } from '../../../core/values';
import { closeDialogPopup } from '../../../shell/popups/dialog-popup';
import { recordPickers } from '../../../shell/record-pickers';
import { control, editor, put } from '../editor';

const NONE = 'N/A';
const NEW = 'new';

const choice = (): HTMLSelectElement => control<HTMLSelectElement>('zone');

/** A zone goes to the server by its name, and by its id beside that. */
function addZone(name: string, id: Id): void {
  const option = new Option(name);
  option.dataset.id = String(id);
  choice().add(option);
}

/** Chooses a zone by its name; without such a one, none. The id follows. */
export function chooseZone(name: string): void {
  const select = choice();
  select.value = name;
  if (select.selectedIndex < 0) select.value = NONE;
  put({ zoneID: select.selectedOptions[0]?.dataset.id });
}

/** The zone that a saved job has, whether its place still has it or not. */
export function keepZone(name: string, id: Id): void {
  const isKnown = [...choice().options].some(({ value }) => value === name);
  if (!isKnown) addZone(name, id);
  chooseZone(name);
  put({ zoneID: id });
}

const listing = new Latest();

/** Offers the zones of a place, or with 0 the whole company's. */
export async function popupateZoneList(locationID: Id): Promise<void> {
  const select = choice();
  const signal = listing.begin();
  const zones = await recordPickers.getZoneOptions(locationID);
  if (signal.aborted || !select.isConnected) return;
  select.replaceChildren();
  addZone('Add New Zone', NEW);
  addZone(NONE, 0);
  for (const { id, value } of zones) addZone(String(value), id);
  chooseZone(NONE);
}

export async function selectZoneDropdown(): Promise<void> {
  const select = choice();
  if (select.selectedOptions[0]?.dataset.id !== NEW) {
    chooseZone(select.value);
    return;
  }
  chooseZone(NONE);
  const { location } = editor;
  try {
    const zone = await recordPickers.newZonePopup(location?.id ?? 0);
    if (!select.isConnected || editor.location !== location) return;
    addZone(zone.value, zone.id);
    chooseZone(zone.value);
  } catch (failure) {
    // Without a failure people have closed the dialog.
    if (!failure) return;
    errorAlert(failure);
    closeDialogPopup();
  }
}
