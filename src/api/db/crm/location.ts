import { type Id, isSetId } from '../../../core/values';
import { promiseExecuteQuery } from '../connection';
import { procedure, sessionProcedure } from '../operation';
import { ownCompanyID } from '../own-company';
import { readMany } from '../rows/read-many';
import type { ServerRecord } from '../rows/server-records';
import { aliased, columnsOf, selectBy } from './sources';
import { tableNames } from './table-names';
import { emptyTexts, replaceRow } from './write-row';

export interface StoredAddress {
  address1: string;
  address2: string;
  city: string;
  postcode: string;
  state: string;
  country: string;
}

/** Some places have no address, and are known by their name. */
export interface NamedPlace extends StoredAddress {
  siteName: string;
}

/** A place where a client wants work done. */
export interface ClientLocation extends NamedPlace {
  id: number;
  /** A sum: 1 billing, 2 shipping. */
  type: number | string;
  /** Its contact details as JSON text; `readContactDetails` reads them. */
  cachedata: string;
}

/** With the client that it belongs to. */
export interface BilledLocation extends ClientLocation {
  clientID: number;
  companyName: string;
  primaryContactName: string;
  billingTerms: string;
}

const columns = columnsOf(
  'location',
  'id siteName address1 address2 city postcode state country type cachedata',
);
const texts = emptyTexts('attentionTo siteName address1 address2 city state postcode country');

/** A company without clients has no such tables: screens go on without a word to the worker. */
const quietly = console.error;

export const location = {
  /** Null when the device hasn't got the location. */
  load: procedure(async (locationID: Id): Promise<ClientLocation | null> => {
    const [row] = await promiseExecuteQuery<ClientLocation>(selectBy('location', 'id', columns), [
      locationID,
    ]);
    return row ?? null;
  }, quietly),

  /** A client's locations by id. */
  fetch: procedure(async (clientID: Id): Promise<Record<string, ClientLocation>> => {
    const rows = await promiseExecuteQuery<ClientLocation>(
      selectBy('location', 'clientID', columns),
      [clientID],
    );
    return Object.fromEntries(rows.map((row) => [row.id, row]));
  }, quietly),

  /** A client's locations, or with 0 those of every client. */
  fetchWithBillingName: procedure(
    (clientID: Id): Promise<BilledLocation[]> =>
      readMany(
        {
          ...columns,
          ...columnsOf('client', 'companyName primaryContactName billingTerms'),
          clientID: '"client"."id"',
        },
        `${aliased('location')} JOIN ${aliased('client')} ON "client"."id" = "location"."clientID"
         WHERE "client"."id" = ifnull(?, "client"."id")`,
        '"id"',
        [isSetId(clientID) ? clientID : null],
      ),
    quietly,
  ),

  /** Replaces the whole location. */
  edit: sessionProcedure(
    (session, clientID: Id, locationID: Id, data: ServerRecord): Promise<void> => {
      const defaults = { id: locationID, clientID, ...texts, cacheData: '[]', type: 1 };
      return replaceRow(tableNames.location.for(session), defaults, data, {
        companyID: ownCompanyID.for(session),
      });
    },
  ),
};
