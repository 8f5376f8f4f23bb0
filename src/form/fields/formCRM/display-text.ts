import type { Id } from '../../../core/values';

export interface ClientValue {
  clientID?: Id;
  contactID?: Id;
  clientName?: string;
  contactName?: string;
}

/** A client as the field names it: "contact", "billing", or both names when they differ. */
export function displayText(
  { clientName = '', contactName = '' }: ClientValue,
  setting: unknown,
): string {
  if (setting === 'contact') return contactName || clientName;
  if (setting === 'billing' || clientName === contactName) return clientName || contactName;
  return clientName ? `${clientName} - ${contactName}` : contactName;
}

/** The same in reports, which put no dash between two names and know no other settings. */
export function reportedName(client: ClientValue, setting: unknown = 'default'): string {
  if (setting === 'contact' || setting === 'billing') return displayText(client, setting);
  const { clientName = '', contactName = '' } = client;
  if (setting !== 'default') return '';
  return clientName === contactName ? contactName : `${clientName} ${contactName}`.trim();
}
