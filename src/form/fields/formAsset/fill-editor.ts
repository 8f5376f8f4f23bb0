/*
 * Looks up the client and place of a form and passes them to the editor of a new asset. An unknown
 * client does not keep the place from being entered, but without a place there is no zone, as
 * zones are listed by place.
 */
import { crm } from '../../../api/crm';
import { clientName } from '../../../api/db/crm/client';
import { isSetId } from '../../../core/values';
import type { PageObjects } from '../../../namespace';
import { listZones } from '../../../shell/record-pickers/zone';
import { addressOf } from '../formCRMLocation/address';
import type { Whereabouts } from './register';

/** Enters whose a new asset is and where it stands, as far as that is known. */
export async function fillEditor(
  editor: PageObjects['assetDetailEditPage'],
  { clientID, locationID, zone }: Partial<Whereabouts>,
): Promise<void> {
  if (isSetId(clientID)) {
    const { details } = await crm.loadClient(clientID);
    if (isSetId(details.id)) editor.setBillingname(details.id, clientName(details));
  }
  const place = isSetId(locationID) && (await crm.loadLocation(locationID));
  if (!place) return;
  editor.setLocation(place.id, addressOf(place));
  // The form gives the zone as text, so its id is found by an exact match.
  const found = (await listZones(place.id)).find(({ value }) => value === zone);
  if (found) editor.setZone(found.id, found.value);
}
