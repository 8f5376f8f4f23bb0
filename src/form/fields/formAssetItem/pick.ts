/** Picking an asset, which may tell the form's client and place too. */
import { crm } from '../../../api/crm';
import type { Asset } from '../../../api/network/catalogue/assets';
import { errorAlert, tellFailure } from '../../../api/network/catalogue/notices';
import { isSetId, sameId } from '../../../core/values';
import { pageToShow } from '../../../page-kit';
import { openForm } from '../../open-form';
import { sameAnswer } from '../../opening';
import type { FormElement, Instance } from '../../types';
import { loadAsset, settingsOf, whereaboutsOf } from '../formAsset/register';
import type { ClientSettings } from '../formCRM/answer';

/**
 * Lets people choose from the register's list, then writes the asset, the place and the client, in
 * that order. The check isThere is made before the first wait and asked again after later ones, so
 * a late result isn't written into a form that has moved on.
 */
export async function pickAsset(container: HTMLElement): Promise<void> {
  const item = openForm.getElement(container);
  if (!openForm.checkIfObjectIsValid(item.id, item.repeatedCount)) return;
  if (container.querySelector('input:disabled')) return;
  // Read before any waiting: these values narrow the list and later decide whether place and
  // client are to be filled.
  const whereabouts = whereaboutsOf(item);
  const isThere = sameAnswer(item);
  const register = await pageToShow('assetDetailListPage').catch(() => {});
  if (!register || !isThere()) return;

  // Whatever isn't answered is left out altogether: client 702 with location 0 and an empty zone
  // gives { clientID: 702 }.
  const { clientID, locationID, zone } = whereabouts;
  const among = {
    ...(isSetId(clientID) && { clientID }),
    ...(isSetId(locationID) && { locationID }),
    ...(zone && { zone }),
  };
  // The promise is kept so that the flag below can be set while the list is still open.
  const picking = register.openModal(settingsOf(item.id).schemaID, among);
  register.displayWarning = false;
  const picked = await picking.catch((reason) => {
    // There is no reason when people have just left the list.
    tellFailure(reason);
  });
  if (!picked) return;
  try {
    const asset = await loadAsset(0, picked.assetID);
    if (!asset || !isThere()) return;
    const { formAssetItem } = openForm.objects;
    // The order matters. setData shows the name and stores the displayed text; appendAssetData
    // then replaces that value with the asset's own name. The other way round, an asset without a
    // name would be stored as "Asset id#3001".
    formAssetItem.setData(container, asset.id, asset.name);
    formAssetItem.appendAssetData(container, asset);
    // A place that was answered at the start is kept. This comes before the client, because
    // fillClient has to know whether the place is taken.
    const placeFilled = !isSetId(locationID) && (await fillPlace(item, asset));
    if (isThere() && !sameId(clientID, asset.clientID)) await fillClient(item, asset, placeFilled);
  } catch (reason) {
    errorAlert(reason);
  }
}

/** Answers the place that is still open with the asset's. Tells whether it could. */
async function fillPlace({ id, repeatedCount }: Instance, { locationID }: Asset): Promise<boolean> {
  const { connectedLocationElement } = settingsOf(id);
  if (!isSetId(connectedLocationElement) || !isSetId(locationID)) return false;
  const isThere = sameAnswer({ id, repeatedCount });
  const place = await crm.loadLocation(locationID);
  const { formObject, formCRMLocation } = openForm.objects;
  // Looked up only after the load, as the form may have changed meanwhile and the place may have
  // no element on the page.
  const field = isThere() && formObject.getObjectDOM(connectedLocationElement, repeatedCount);
  if (!place || !field) return false;
  formCRMLocation.setData(field, place);
  return true;
}

/** An asset that belongs to nobody leaves the client as it is. */
async function fillClient(
  { id, repeatedCount }: Instance,
  { clientID }: Asset,
  isPlaceFilled: boolean,
): Promise<void> {
  const { connectedCRMElement, connectedLocationElement } = settingsOf(id);
  if (!isSetId(connectedCRMElement) || !isSetId(clientID)) return;
  const isThere = sameAnswer({ id, repeatedCount });
  const client = await crm.loadClient(clientID);
  const { getObjectDOM } = openForm.objects.formObject;
  const field = isThere() && getObjectDOM(connectedCRMElement, repeatedCount);
  if (!isSetId(client.details.id) || !field) return;
  // selectContact is given no field, so the client's field is set here before the call.
  openForm.activeElementCRM = field;
  const { content } = openForm.formFlat[connectedCRMElement] as FormElement<ClientSettings>;
  // The filled place concerns the client's field only if both fields are linked to the same
  // location element. Otherwise selectContact is told that no place is filled.
  const isOwnPlace = sameId(content.locationElementID, connectedLocationElement);
  const { selectContact } = openForm.events.formCRM.selectClient;
  selectContact(client.details.primaryContact ?? 0, client, isPlaceFilled && isOwnPlace);
}
