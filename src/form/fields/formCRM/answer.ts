/** A client of the company and one of its contacts, as the field keeps and shows them. */

import type { ClientRecord } from '../../../api/db/crm/client';
import type { Contact } from '../../../api/db/crm/contact';
import { type Id, sameId } from '../../../core/values';
import { openForm } from '../../open-form';
import { answerAround } from '../../opening';
import { enterText } from '../enter-text';
import type { LinkSettings } from '../linked-details';
import { type ClientValue, displayText } from './display-text';

export interface ClientSettings extends LinkSettings {
  /** "location": people pick from the clients' places, not from their contacts. */
  searchMode?: string;
  displaySetting?: string;
  /** The field that gets the client's place. */
  locationElementID?: Id;
}

/** Somebody who isn't there any more is stood in for by the primary contact. */
export const contactOf = (
  { contacts, details }: ClientRecord,
  contactID: Id,
): Contact | undefined =>
  contacts.find(({ id }) => sameId(id, contactID)) ??
  contacts.find(({ id }) => sameId(id, details.primaryContact));

/** Answers the field around a node with a client. */
export function setData(node: Element, contactID: Id, client: ClientRecord): void {
  const answer = answerAround<ClientValue>(node);
  if (!answer) return;
  const { id, repeatedCount } = openForm.getElement(node);
  const content = openForm.formFlat[id]?.content as ClientSettings;
  content.displaySetting ??= 'default';
  answer.value = {
    clientID: client.details.id ?? 0,
    contactID,
    clientName: client.details.companyName ?? '',
    contactName: contactOf(client, contactID)?.name ?? '',
  };
  const input = openForm.getContainer(node)?.querySelector<HTMLInputElement>('.formCRM-text');
  if (input) enterText(input, displayText(answer.value, content.displaySetting));
  openForm.labelEmitter.emit(id, repeatedCount);
}
