import type { AdapterContact } from '../adapters/types';
import { searchTexts } from './detail-rows';

type Named = Pick<AdapterContact, 'firstName' | 'lastName'>;

/** The server has false, or the word, where a contact has no name. */
export const cleanDirtyProperties = (contact: AdapterContact): AdapterContact => {
  const clean = { ...contact };
  for (const part of ['firstName', 'lastName', 'title'] as const) {
    if (clean[part] === false || clean[part] === 'false') clean[part] = '';
  }
  return clean;
};

/** Null for a contact without any. */
export const name = ({ firstName, lastName }: Named): string | null =>
  [firstName, lastName].filter(Boolean).join(' ') || null;

/** What a search looks through. */
export const searchIndex = ({ firstName, lastName, custom }: AdapterContact): string =>
  [firstName, lastName, ...searchTexts(custom)].join(' ').toLowerCase();

/** A copy that can be listed and searched. */
export function cleanse(contact: AdapterContact): AdapterContact {
  const clean = cleanDirtyProperties(contact);
  return {
    ...clean,
    ...(clean.custom && { custom: Object.values(clean.custom) }),
    name: name(clean),
    searchIndex: searchIndex(clean),
  };
}
