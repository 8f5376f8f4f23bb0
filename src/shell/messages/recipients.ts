import { recordIn } from '../../core/values';

/** Whom an e-mail goes to, as the composer's fields hold it. */
interface Recipients {
  /** Addresses as people type them. */
  to: string;
  /** The contact that each address was taken from, for those that came from one. */
  contactIDs: Record<string, string>;
}

/** They stand between commas, semicolons or colons, or each in a line of its own. */
export const addressesIn = (to: string): string[] =>
  to
    .split(/[,;:\n]/)
    .map((address) => address.trim())
    .filter(Boolean);

/** Adds a contact's addresses and tidies the list; contacts whose address was taken out are forgotten. */
export function addRecipients(
  { to, contactIDs }: Recipients,
  addresses: readonly string[],
  contactID: string,
): Recipients {
  const all = [...addressesIn(to), ...addresses];
  const known = [
    ...Object.entries(contactIDs),
    ...addresses.map((address) => [address, contactID]),
  ];
  return {
    to: all.join(', '),
    contactIDs: Object.fromEntries(known.filter(([address = '']) => all.includes(address))),
  };
}

/** The contacts as the composer's hidden field keeps them; whatever isn't a record counts as none. */
export const readContactIDs = (text: string): Recipients['contactIDs'] => ({ ...recordIn(text) });
