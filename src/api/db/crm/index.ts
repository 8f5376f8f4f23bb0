import { client } from './client';
import { contact } from './contact';
import { invoice } from './invoice';
import { location } from './location';
import { note } from './note';
import { settings } from './settings';
import { tableNames } from './table-names';

/** The company's clients and accounts. */
export const crm = { tables: tableNames, client, contact, location, note, settings, invoice };
