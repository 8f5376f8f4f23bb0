import type { AdapterNote } from './client-records';
import type { ChangeReply, Id, Resettable, SearchQuery } from './common';

/** A phone number, an e-mail address or another detail of a contact, a location or an address. */
export interface DetailRow {
  /** One of the standard details, or the name of a field of the company's own. */
  type?: string;
  value?: unknown;
  /** The country code of a phone number. */
  extra?: string;
  datatype?: string;
}

/** The server has them in a list or under numbered keys. Only a list is sent back. */
export type DetailRows = DetailRow[] | Record<string, DetailRow>;

/** The server may have false or "false" in place of an empty name. */
export interface AdapterContact {
  /** Absent or 0 until the contact is stored. */
  id?: Id;
  firstName?: string | false;
  lastName?: string | false;
  title?: string | false;
  custom?: DetailRows;
  deleted?: boolean;
  /** Both made on the device. */
  name?: string | null;
  searchIndex?: string;
}

/** A client or a contact that matches a search. */
export interface ContactSearchResult {
  /** That of a client begins with "c". */
  id?: Id;
  /** The client that it belongs to. */
  cID?: Id;
  companyName: string;
  firstname?: string;
  lastname?: string;
}

export interface ContactAdapter extends Resettable<AdapterContact> {
  list(clientId?: Id, query?: SearchQuery): Promise<AdapterContact[] | undefined>;
  /** Clients and contacts of the whole company. */
  listAny?(query?: SearchQuery): Promise<ContactSearchResult[]>;
  read(id: Id, clientId?: Id): Promise<AdapterContact | undefined>;
  create(contact: AdapterContact, clientId?: Id): Promise<AdapterContact | undefined>;
  update(contact: AdapterContact, clientId?: Id): Promise<AdapterContact | undefined>;
  makePrimary(contact: AdapterContact, clientId?: Id): Promise<AdapterContact | undefined>;
  delete(contactIds?: readonly Id[], clientId?: Id): Promise<ChangeReply | undefined>;
}

export interface Address {
  street1?: string;
  street2?: string;
  city?: string;
  state?: string;
  postcode?: string;
  country?: string;
}

export interface AdapterClientDef {
  id?: Id;
  billingName?: string;
  primaryAddress?: Address;
  shippingAddress?: Address & { attentionTo?: string | false; custom?: DetailRows };
  shippingAddressID?: Id;
  sameAsBilling?: boolean;
  primaryContactID?: Id;
  primaryContact?: AdapterContact;
  /** All of them, deleted ones too. */
  contact?: AdapterContact[];
  contactType?: (string | false)[];
  statusDefault?: string;
  /** Those beside the main one. */
  status?: (string | false)[];
  source?: (string | false)[];
  billingTerms?: string;
  /** Is stored as a note with the next save. */
  newContactNotes?: string;
}

export interface ClientAdapter extends Resettable<AdapterClientDef> {
  create(client: AdapterClientDef): Promise<AdapterClientDef | undefined>;
  /** False when the client can't be had. */
  read(id: Id): Promise<AdapterClientDef | false | undefined>;
  update(client: AdapterClientDef): Promise<AdapterClientDef | undefined>;
  list?(): Promise<AdapterClientDef[]>;
  delete?(ids: readonly Id[]): Promise<unknown>;
}

/** A site or address of a client. */
export interface AdapterLocation extends Address {
  id?: Id;
  clientId?: Id;
  siteName?: string;
  type?: unknown;
  custom?: DetailRows;
  zones?: AdapterZone[];
  resources?: LocationResource[];
  notes?: AdapterNote[];
  /** The contact at this address. */
  contactid?: Id;
  /** These three are made on the device. */
  hasAddress?: boolean;
  address?: string;
  searchIndex?: string;
}

/** A file that belongs to a location. */
export interface LocationResource {
  id?: Id;
  /** As it was called on the device that it came from. */
  name?: string;
  file?: string;
  description?: string;
  formID?: Id;
  categoryID?: number;
  subCategoryID?: number;
}

export type AdapterCreateLocationParam = Omit<AdapterLocation, 'id'>;
export type AdapterDeleteLocationResponse = ChangeReply;

export interface LocationAdapter extends Resettable<AdapterLocation> {
  list(clientId: Id): Promise<AdapterLocation[]>;
  create(location: AdapterCreateLocationParam, clientId: Id): Promise<AdapterLocation | undefined>;
  update(location: AdapterLocation, clientId: Id): Promise<AdapterLocation | undefined>;
  delete(
    locationIds: readonly Id[] | undefined,
    clientId: Id,
  ): Promise<AdapterDeleteLocationResponse | undefined>;
  read(id: Id, clientId: Id): Promise<AdapterLocation | undefined>;
}

/** A room or another part of a location. */
export interface AdapterZone {
  /** Absent or 0 until the zone is stored. */
  id?: Id;
  /** Its name. */
  value?: string;
}

export interface ZoneAdapter extends Resettable<AdapterZone> {
  /** Nothing: the zones of a location come with it. */
  list(locationId?: Id): Promise<AdapterZone[] | undefined>;
  create(zone: AdapterZone, locationId?: Id): Promise<AdapterZone | undefined>;
  update(zone: AdapterZone, locationId?: Id): Promise<AdapterZone | undefined>;
  delete(zoneIds?: readonly Id[]): Promise<ChangeReply | undefined>;
  read(zoneId: Id, locationId?: Id): Promise<AdapterZone | undefined>;
}
