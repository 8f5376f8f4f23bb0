/**
 * The client, the location and the zone of an asset. A choice changes the others: a client brings its
 * main address along, a location its client, and a zone is part of one location.
 */
import { crm } from '../../../api/crm';
import { clientName } from '../../../api/db/crm/client';
import { tellFailure } from '../../../api/network/catalogue/notices';
import { isSetId, sameId } from '../../../core/values';
import { dialogs } from '../../../platform/dialogs';
import { pickClient } from '../../../shell/record-pickers/client';
import { pickLocation } from '../../../shell/record-pickers/location';
import { pickZone } from '../../../shell/record-pickers/zone';
import type { assetDetailEditPage } from './assetDetailEditPage';
import { fieldOf } from './fields';

type Editor = typeof assetDetailEditPage;

/**
 * Replaces the client and the location together. A client without a main address leaves the
 * location at 0 with an empty text.
 */
export async function chooseClient(form: HTMLElement, editor: Editor): Promise<void> {
  const client = await pickClient().catch(tellFailure);
  // A choice that arrives after the form has left the document is dropped: the editor's setters
  // are given no form, so they couldn't tell.
  if (!client || !form.isConnected) return;
  const { id, primaryAddressID, primaryAddress } = client.details;
  editor.setBillingname(id ?? 0, clientName(client.details));
  moveTo(form, editor, primaryAddressID ?? 0, primaryAddress ?? '');
}

/**
 * The location goes first, then its client if that is another one. The client is set alone, not by
 * way of chooseClient, whose main address would replace the location just picked.
 */
export async function chooseLocation(form: HTMLElement, editor: Editor): Promise<void> {
  const clientID = fieldOf(form, 'clientID').value;
  const place = await pickLocation(clientID || 0).catch(tellFailure);
  if (!place || !form.isConnected) return;
  const { id, siteName, address1, address2, city, state, postcode, clientid } = place;
  // Empty parts drop out: "1 Quay St", "", "Sydney", "", "2000" become "1 Quay St Sydney 2000".
  // With no part left, siteName is shown.
  const address = [address1, address2, city, state, postcode].filter(Boolean).join(' ');
  moveTo(form, editor, id, address || siteName);
  if (!isSetId(clientid) || sameId(clientid, clientID)) return;
  const { details } = await crm.loadClient(clientid);
  // Loading the client is a second wait, so the form is checked again.
  if (!isSetId(details.id) || !form.isConnected) return;
  editor.setBillingname(details.id, clientName(details));
}

/** The zone of another location doesn't count any more. */
function moveTo(form: HTMLElement, editor: Editor, id: string | number, address: string): void {
  // Compared while the field still holds the former id; picking the same location again keeps the
  // zone.
  if (!sameId(id, fieldOf(form, 'clientLocationID').value)) editor.setZone(0, '');
  editor.setLocation(id, address);
}

export async function chooseZone(form: HTMLElement, editor: Editor): Promise<void> {
  const locationID = fieldOf(form, 'clientLocationID').value;
  if (!isSetId(locationID)) {
    void dialogs.alert('Please select a location before selecting a zone.', 'Error');
    return;
  }
  const zone = await pickZone(locationID).catch(tellFailure);
  if (zone && form.isConnected) editor.setZone(zone.id, zone.value);
}
