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
