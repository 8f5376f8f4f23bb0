import { client } from './client';
import { contact } from './contact';
import { invoice } from './invoice';
import { location } from './location';
import { note } from './note';
import { settings } from './settings';
import { tables } from './tables';

/** The company's clients and accounts. */
export const crm = { tables, client, contact, location, note, settings, invoice };
