/*
 * Reads one contact from the company's table and writes it in two ways. A read turns the stored
 * details into a list. `edit` puts a whole row together from defaults and the server's data, while
 * its `update` touches a few named columns and leaves the rest.
 */
import type { Id } from '../../../core/values';
import { forSession } from '../../../records/session';
import { promiseExecuteQuery } from '../connection';
import { procedure, sessionProcedure } from '../operation';
import type { ServerRecord } from '../rows/server-records';
import { type ContactDetail, withDetails } from './contact-details';
import { columnsOf, selectBy } from './sources';
import { tableNames } from './table-names';
import { emptyTexts, replaceRow, updateRow } from './write-row';

export interface Contact {
  id: number;
  /** First and last name together. */
  name: string;
  /**
   * Stored apart from `name`: an update of `firstName` alone leaves `name` as it was.
   */
  firstName: string;
  lastName: string;
  title: string;
  /** How to reach the person. */
  cacheData: ContactDetail[];
}

/**
 * `client.ts` reads a client's contacts with the same columns, so both loads give the same shape.
 */
export const contactColumns = columnsOf('contact', 'id name firstName lastName title cacheData');

/** False when the device hasn't got the contact. */
export const load = procedure(async (contactID: Id): Promise<Contact | false> => {
  const [row] = await promiseExecuteQuery<Contact>(selectBy('contact', 'id', contactColumns), [
    contactID,
  ]);
  return row ? withDetails(row) : false;
}, console.error);

export const contact = {
  edit: {
    /** Replaces the whole contact. */
    ...sessionProcedure(
      (session, contactID: Id, clientID: Id, data: ServerRecord): Promise<void> => {
        const texts = emptyTexts('name firstName lastName title note');
        // What the data leaves out falls back to these values, so a missing title ends up empty.
        const defaults = { id: contactID, clientID, ...texts, cacheData: '[]' };
        return replaceRow(tableNames.contact.for(session), defaults, data);
      },
    ),
    /** Changes names and details only. */
    update: forSession(
      (session, contactID: Id, data: ServerRecord): Promise<void> =>
        updateRow(
          tableNames.contact.for(session),
          contactID,
          ['firstName', 'lastName', 'name', 'dateModified', 'cacheData'],
          data,
        ),
    ),
  },
};
