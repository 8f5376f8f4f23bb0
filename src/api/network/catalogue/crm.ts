import type { Id } from '../../../core/values';
import type { RequestInFlight } from '../gateway';
import {
  type Asks,
  commandOf,
  emptyOffLine,
  family,
  type OnFailure,
  type OnReply,
  type Row,
  whenNew,
} from './command';
import { errorAlert } from './notices';

/** A prepared text of the company. */
export interface MessageTemplate {
  id: Id;
  /** 0 e-mail, 1 SMS. */
  type: Id;
  strippedTitle: string;
  content: string;
  /** The subject of an e-mail. */
  extra: string;
}

/** The four rows that a new client brings, for the device. */
interface NewClient {
  success: Id;
  clientID: Id;
  data: Row;
  contactID: Id;
  primaryContact: Row;
  billingAddress: Row & { id: Id };
  shippingAddress?: (Row & { id: Id }) | false;
}

/** A document of a client, a place or a job. */
interface OwnedDocument {
  id: number;
  name: string;
  description: string;
  file: string;
  url: string;
  category: Id;
  subCategoryID: Id;
  crmID: number;
  jobID: number;
  dateModified: number;
}

/** Whose documents are asked for. */
export interface DocumentOwner {
  crmID?: Id;
  locationID?: Id;
  jobID?: Id;
}

const client = family('crm/client');
const contact = family('crm/client/contact');
const location = family('crm/client/location');
const sms = family('crm/sms');

const email = family('crm/email').once.command(
  'send',
  (
    id: Id,
    leadID: Id,
    to: string,
    subject: string,
    content: string,
    bcc?: boolean,
    other?: Row,
  ) => ({
    send: {
      Content: content,
      EmailFooter: '',
      Contact: id,
      Subject: subject,
      EmailTo: to,
      leadID,
      BCC: bcc !== false,
    },
    other: other ?? {},
  }),
);

function sendEmail(
  id: Id,
  leadID: Id,
  to: string,
  subject: string,
  content: string,
  bcc?: boolean,
  success?: OnReply,
  fail?: OnFailure,
  other?: Row,
): RequestInFlight | false {
  return email(id, leadID, to, subject, content, bcc, other, success, fail);
}

export const fetchContactDetailsAsync = emptyOffLine(
  contact.repeatable.quietly.command(
    'fetch',
    (contactID: Id): Asks<Row & { cacheData: unknown }> => ({ contactID }),
  ),
);

/** Changes what belongs to a client, or adds it under the id 0. */
const editorOf = <Saved>(records: ReturnType<typeof family>) =>
  records.sent({ once: whenNew('id') }).command(
    'editV2',
    (clientID: Id, id: Id, data: Row): Asks<Saved> => ({
      clientID,
      id,
      data: JSON.stringify(data),
    }),
  );

/** The company's clients, and messages to them. */
export const crmCommands = {
  getEmailTemplatesPromise: emptyOffLine(
    family('crm').repeatable.quietly.command(
      'templates',
      (): Asks<{ payload: Record<string, MessageTemplate> }> => ({}),
    ),
  ),
  client: {
    new: client.once.command('new', (data: Row): Asks<NewClient> => ({ data })),
  },
  contact: {
    edit: editorOf<{ id: Id; name: string; data: unknown }>(contact),
  },
  location: {
    edit: editorOf<{ id: Id; type: Id; data: unknown }>(location),
  },
  /** The answer is a row of the device's lists. */
  newZonePromise: emptyOffLine(
    location.once.command(
      'editZone',
      (locationID: Id, zoneName: string): Asks<Row & { id: Id; value: string }> => ({
        zoneName,
        locationID,
      }),
    ),
  ),
  resources: family('crm/resources')
    .sent({ once: false, notice: errorAlert })
    .command(
      'listV2',
      (searchValue: string, options: DocumentOwner): Asks<{ data: OwnedDocument[] }> => ({
        options,
        searchValue,
      }),
    ),
  sendEmail: commandOf(sendEmail, email.promise),
  sendSMS: sms
    .sent({ notice: errorAlert, once: true })
    .command(
      'send',
      (contactID: Id, leadID: Id, invoiceID: Id, jobID: Id, to: string, content: string) => ({
        contactID,
        content,
        leadID,
        invoiceID,
        jobID,
        to,
      }),
    ),
  smsText: {
    /** The text that goes with an accounts document unless the worker writes another. */
    invoice: sms
      .sent({ once: false, title: 'Fetching details...', header: false, asksNobody: true })
      .promise('defaultAccountsText', (id: Id): Asks<{ payload: string }> => ({ id })),
  },
};
