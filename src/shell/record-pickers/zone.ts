import { log_error } from '../../api/base/log-error';
import type { ListEntry } from '../../api/db/form/list-data';
import { list } from '../../api/db/form/list-data';
import { crmCommands } from '../../api/network/catalogue/crm';
import { errorAlert } from '../../api/network/catalogue/notices';
import { type Failure, isUnconfirmed } from '../../api/network/gateway';
import { sync } from '../../api/sync';
import { type Id, isSetId } from '../../core/values';
import { on, toShow } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { VLISTRENDER } from '../list-popup/virtual-list-popup';
import { showDialogPopup } from '../popups/dialog-popup';
import { sendOnce } from '../send-once';
import { pickFromList } from './pick-from-list';

/** A part of a location: a floor, a plant room. */
export interface Zone {
  id: Id;
  value: string;
}

/** The list in which the device keeps the zones of all locations. */
const ZONES = -1;

const choices: Zone[] = [
  { id: 'clear', value: 'Clear' },
  { id: '-', value: 'All Zones' },
];

/** A location's zones, or with 0 the whole company's. Zones that can't be read are none. */
export async function listZones(locationID: Id): Promise<ListEntry[]> {
  try {
    return await list.generate(ZONES, locationID, 0);
  } catch (error) {
    log_error(error);
    return [];
  }
}

/** Lets people pick a zone or add one; `withChoices` also offers to pick none or all of them. */
export async function pickZone(locationID: Id, withChoices = false): Promise<Zone> {
  const zones = await toShow(listZones(locationID));
  return pickFromList<Zone>(
    {
      id: 'crm-vlist-zone-modal-popup',
      title: 'New Zone',
      records: [...(withChoices ? choices : []), ...zones],
      renderRow: VLISTRENDER.datalistNoSwipe,
      newLink: 'vlist-new-data-entry',
      rowHeight: 100,
    },
    (list, pick) => {
      on(list, 'click', '.vlist-datalist-select', (_event, row) => {
        const value = row.querySelector('.item-title')?.textContent ?? '';
        pick({ id: String(row.dataset.id), value });
      });
      on(list, 'click', '.vlist-new-data-entry', () => {
        askForZone(locationID, errorAlert).then(pick, () => {});
      });
    },
  );
}

/**
 * Asks for a new zone of a location. The promise rejects with the server's refusal, and without a
 * reason when the dialog is closed.
 */
export function addZone(locationID: Id): Promise<Zone> {
  return new Promise((resolve, reject) => {
    askForZone(locationID, reject).then(resolve, reject);
  });
}

/** After a refusal the dialog stays open for another name. */
function askForZone(locationID: Id, onRefused: (failure: Failure) => void): Promise<Zone> {
  return new Promise((resolve, reject) => {
    const dialog = showDialogPopup(
      {
        title: 'New Zone',
        titleHTML: 'This will create a new zone.',
        sendText: 'Create New Zone',
        elements: [
          {
            type: 'text',
            title: 'Zone name',
            placeholder: 'Enter new zone name here.',
            id: 'popupZoneName',
            name: 'zoneValue',
          },
        ],
      },
      ({ zoneValue }) => {
        const name = String(zoneValue).trim();
        if (!name) {
          void dialogs.alert('Please fill out a name for the new znoe.', 'Error');
          return undefined;
        }
        return createZone(dialog.element, locationID, name).then(
          (zone) => {
            if (!zone) return;
            resolve(zone);
            dialog.close();
          },
          (failure?: Failure) => {
            // Without a failure people would rather not send it again.
            if (failure) onRefused(failure);
            // The server may have the zone: then the device gets it, for people who look for it.
            if (isUnconfirmed(failure)) void sync.perform(['forms']);
          },
        );
      },
    );
    void dialog.closed.then(() => reject());
  });
}

/** The zone as the server has made it, or nothing when the worker was told why there is none. */
async function createZone(
  form: HTMLElement,
  locationID: Id,
  name: string,
): Promise<Zone | undefined> {
  const send = () => crmCommands.newZonePromise(locationID, name);
  const zone = await sendOnce(send, form, `zone ${locationID} ${name}`);
  // An empty answer names no zone.
  if (!isSetId(zone.id)) {
    errorAlert();
    return;
  }
  // The zone is there, even if the device gets to know it only with the next synchronisation.
  await list.update([zone]).catch(() => {});
  return { value: name, ...zone, id: zone.id };
}
