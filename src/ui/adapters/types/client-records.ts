import type { Fields } from '../../host-page';
import type { ChangeReply, Id, ListReply, Resettable } from './common';

export interface AdapterNote {
  id?: Id;
  note?: string;
  /** Who wrote it. */
  name?: string;
  /** In unix seconds. */
  dateCreated?: number;
}

export interface ClientNoteAdapter extends Resettable<AdapterNote> {
  /** A page of notes; `filter` holds further fields of the request, such as whose notes. */
  list(filter: Fields, page: number, pageSize: number): Promise<ListReply<AdapterNote> | undefined>;
  create(note: AdapterNote, clientId?: Id, meta?: Fields): Promise<AdapterNote | undefined>;
  update(note: AdapterNote): Promise<AdapterNote | undefined>;
  /** Notes can't be deleted or read one by one: both give nothing. */
  delete(noteIds: readonly Id[]): Promise<ChangeReply | undefined>;
  read(id: Id): Promise<undefined>;
}

export interface HistoryAdapter {
  /** A page of what has happened to a client; `filter` says to which one. */
  list(filter: Fields, page: number, pageSize: number): Promise<ListReply>;
}

export interface LeadsAdapter extends Resettable<Fields> {
  /** Null when there is no such lead. */
  read(id: Id): Promise<Fields | null>;
  create(lead: Fields): Promise<undefined>;
  update(lead: Fields): Promise<undefined>;
}

export interface PipelineAdapter extends Resettable<Fields> {
  list(companyId?: Id): Promise<Fields[] | undefined>;
}

/** Its other members are the caller's. */
export type CrmTemplate = Fields & { id?: Id };

export interface CrmTemplateAdapter extends Resettable<CrmTemplate> {
  /** Nothing when the server is out of reach. */
  list(meta?: Fields): Promise<CrmTemplate[] | undefined>;
  create(template: CrmTemplate, type?: string, meta?: Fields): Promise<CrmTemplate | undefined>;
  /** Stored templates can't be changed, deleted or read one by one: all three give nothing. */
  update(template: CrmTemplate): Promise<undefined>;
  delete(templateIds: readonly Id[]): Promise<ChangeReply | undefined>;
  read(id: Id): Promise<undefined>;
}

interface PortalSection {
  enabled?: boolean;
  [setting: string]: unknown;
}

/** What a client sees in the company's portal. */
export interface ClientPortalSettings {
  clientPortalEnabled?: boolean;
  jobSettings?: PortalSection;
  quoteSettings?: PortalSection;
  invoiceSettings?: PortalSection;
  [setting: string]: unknown;
}

type PortalContacts = { clientID: Id; contactIDs: Id | readonly Id[] };
type PortalFilter = { clientID?: Id; contactID?: Id };

/** Access of a client's contacts to the company's portal. */
export interface ClientPortalAccessAdapter {
  create(contacts: PortalContacts): Promise<ChangeReply>;
  email(contact: { clientID: Id; contactID: Id; email: string }): Promise<ChangeReply>;
  bulkSend(contacts: PortalContacts): Promise<ChangeReply>;
  revoke(contacts: PortalContacts): Promise<ChangeReply>;
  listAccess(filter?: PortalFilter): Promise<ChangeReply & { payload?: Fields[] }>;
  listInviteTokens(filter?: PortalFilter): Promise<ChangeReply>;
  saveClient(settings: { clientID?: Id; data?: ClientPortalSettings }): Promise<ChangeReply>;
  loadClient(client: { clientID?: Id }): Promise<ClientPortalSettings | undefined>;
  /** Those of the company itself; nothing when they can't be had. */
  getCompanySettings(): Promise<Fields | undefined>;
  /** The reply tells where the client's portal is. */
  loginAsClient(client: { clientID?: Id }): Promise<ChangeReply>;
}
