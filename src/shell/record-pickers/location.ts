import { crm } from '../../api/crm';
import type { BilledLocation } from '../../api/db/crm/location';
import { withReport } from '../../api/db/error-report';
import { type Id, isSetId, sameId } from '../../core/values';
import { on, pageObject, toShow } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { hasPlaces } from '../contacts/has-clients';
import { VLISTRENDER } from '../list-popup/virtual-list-popup';
import { pickFromList } from './pick-from-list';

/** A new location as its editor hands it over. Its takers spell the name of the site in two ways. */
export interface NewLocation {
  id: Id;
  clientid: Id;
  siteName: string;
  address1: string;
  address2: string;
  city: string;
  state: string;
  postcode: string;
  country: string;
  sitename: string;
  attentionto: string;
  type: Id;
  cachedata: unknown;
}

/** A location and, in `clientid`, whose it is. */
type PickedLocation = (BilledLocation | NewLocation) & { clientid: Id };

/** Lets people pick one of a client's locations, or with 0 of anybody's, or add one. */
export async function pickLocation(clientID: Id = 0): Promise<PickedLocation> {
  if (!(await toShow(hasPlaces()))) return Promise.reject();
  const locations = await toShow(withReport(crm.loadClientLocations(clientID)));
  return pickFromList<PickedLocation>(
    {
      id: 'quillaven-location-list-modal',
      title: 'Locations',
      records: locations,
      renderRow: VLISTRENDER.renderClientLocationListNoSwipe,
      newLink: 'vlist-new-location',
      rowHeight: 100,
    },
    (list, pick) => {
      on(list, 'click', '.vlist-location-select', (_event, { dataset }) => {
        const location = locations.find(({ id }) => sameId(id, dataset.locationid));
        if (location) pick({ ...location, clientid: location.clientID });
      });
      on(list, 'click', '.vlist-new-location', () => {
        void addLocation(clientID, (location) => pick({ ...location, clientid: clientID }));
      });
    },
  );
}

async function addLocation(clientID: Id, onSaved: (location: NewLocation) => void): Promise<void> {
  if (!isSetId(clientID)) {
    void dialogs.alert('Please select a client before adding a new location.', 'Error');
    return;
  }
  const editor = await pageObject('clientEditLocationPage');
  editor.customCallback = onSaved;
  editor.openModal('custom', clientID, 0);
}
