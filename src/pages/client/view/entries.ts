/*
 * Turns a client's record into plain rows for the card, without touching the page.
 * `billingEntries` gives one flat list, while `people` and `places` give one group of rows for
 * each contact or location. Contact details pass through `detailEntry`, which makes the text to
 * show and, by way of `actionsFor`, the actions to swipe to. `letterIcon` and `ToTags` add markup
 * to a row they are handed and return that same row. Only `letterIcon` looks beyond its arguments,
 * to the record on `card`.
 */
import type { ClientRecord, SiteRecord } from '../../../api/db/crm/client';
import type { Contact } from '../../../api/db/crm/contact';
import { type ContactDetail, detailText } from '../../../api/db/crm/contact-details';
import { formatMobileNumber } from '../../../core/dialling-codes';
import { type Id, sameId } from '../../../core/values';
import { encoded } from '../../../shell/template-helpers';
import { addTag } from '../../../shell/templates';
import { namesIn } from '../stored-names';
import { card } from './card';

interface Action {
  class: string;
  text: string;
  /**
   * What the action needs to do its work, such as `phonenumber` for a call or `email` for a mail,
   * together with the contact's id where the caller passes one.
   */
  props: Record<string, unknown>;
  /** Stands in the row too, to be tapped without a swipe. */
  icon?: 'phone' | 'message' | 'mail';
}

/** A row of the card. Without a value it isn't drawn. */
export interface Entry {
  data: { text: string | false; id?: string; swipe?: boolean; swipeLeft?: Action[] };
  value?: string | null;
  /** Markup before the text. */
  media?: string;
  /** Markup in place of the value. */
  html?: string;
}

interface Group {
  name: string;
  id: Id;
  data: Entry[];
}

/** What the client is billed by, and how to reach its primary contact. */
export function billingEntries({ details, contacts }: ClientRecord): Entry[] {
  const { primaryContact = 0, primaryContactName: name, primaryAddress, latestNote } = details;
  const contact = contacts.find(({ id }) => sameId(id, primaryContact));
  // Rows stay in the list even when their value is empty, and are then not drawn. The latest note
  // is the exception: a client with an id but no note gets a sentence instead, while one without
  // an id gets an empty value and so no row.
  return [
    letterIcon({ data: { text: false }, value: name }, name),
    ToTags({ data: { text: 'Status' }, value: details.status }, details.status),
    ToTags({ data: { text: 'Source' }, value: details.source }, details.source),
    ToTags({ data: { text: 'Type' }, value: details.clientType }, details.clientType),
    { data: { text: 'Billing Address' }, value: primaryAddress },
    {
      data: {
        text: 'Latest Note',
        id: 'clientViewLatestNote',
        swipe: true,
        swipeLeft: [{ class: 'notelist-newNote bg-orange', text: 'New Note', props: {} }],
      },
      value: details.id ? latestNote || 'No notes have been added yet.' : '',
    },
    ...(contact?.cacheData ?? []).map((detail) =>
      detailEntry(detail, { contactid: primaryContact }, { contactid: primaryContact }),
    ),
  ];
}

/**
 * Calls and text messages get no contact id here, only the number; e-mails carry the id of the
 * contact they belong to. In `billingEntries` both carry the primary contact.
 */
export const people = (contacts: readonly Contact[]): Group[] =>
  contacts.map(({ id, name, firstName, lastName, cacheData }) => ({
    id,
    name,
    data: orNone([
      { data: { text: 'Name' }, value: firstName },
      { data: { text: 'Surname' }, value: lastName },
      ...cacheData.map((detail) => detailEntry(detail, {}, { contactid: id })),
    ]),
  }));

/** Somebody of whom no details are known gets a row that says so. */
const orNone = (entries: Entry[]): Entry[] =>
  entries.some(({ value }) => value)
    ? entries
    : [{ data: { text: false }, value: 'No details yet' }];

/**
 * The keys are the fields read from a location, the values their headings. The order here is the
 * order of the rows, and `places` also uses these keys to decide whether a location has an address
 * at all.
 */
const ADDRESS = {
  siteName: 'Site Name',
  address1: 'Address 1',
  address2: 'Address 2',
  city: 'City',
  postcode: 'Postcode',
  state: 'State',
  province: 'Province',
  country: 'Country',
} as const;

/** Locations without any address are left out. */
export function places(locations: readonly SiteRecord[]): Group[] {
  // The cast is needed because `Object.entries` types its keys as plain strings, which couldn't
  // index a location.
  const parts = Object.entries(ADDRESS) as [keyof typeof ADDRESS, string][];
  return locations
    .filter((location) => parts.some(([part]) => location[part]))
    .map((location) => ({
      id: location.id,
      name: placeName(location),
      data: [
        ...parts.map(([part, text]) => ({ data: { text }, value: location[part] })),
        ...location.cacheData.map((detail) => ({
          data: { text: detail.type },
          value: withCode(shown(detail)),
        })),
      ],
    }));
}

/**
 * These are bits of one number, so a location can be both: type 3 has bit 1 and bit 2 set.
 */
const BILLING = 1;
const SHIPPING = 2;

function placeName({ type, siteName, attentionTo }: SiteRecord): string {
  // The set drops a repeated name and the filter drops empty ones: `Depot` and `Depot` give
  // `Depot`, `Depot` and `Ann` give `Depot - Ann`.
  const names = [...new Set([siteName, attentionTo])].filter(Boolean).join(' - ');
  // Billing is tested first and so wins for type 3. Type 2 with the names above gives `Shipping
  // Depot - Ann`, and a type with neither bit gives an empty heading.
  if (Number(type) & BILLING) return names || 'Billing';
  return Number(type) & SHIPPING ? `Shipping ${names}` : '';
}

/** Gives the row of the primary contact the first letter of its first name, or else of its name. */
export function letterIcon(row: Entry, name?: string | null): Entry {
  if (!name) return row;
  // Taking a string apart this way yields its first whole character, even one that fills two code
  // units. With an empty `firstName` and the name `brown`, the letter is `B`.
  const [letter = ''] = card.viewData.details.firstName || name;
  // The letter is encoded because a name may begin with a character such as `<` or `&`, which
  // would otherwise be read as markup.
  row.media = `<div class="view-media view-media-letter">${encoded(letter.toUpperCase())}</div>`;
  return row;
}

/**
 * The tags take the place of the value, yet the value must stay on the row, since a row without
 * one isn't drawn. When nothing is stored the row comes back unchanged.
 */
export function ToTags(row: Entry, stored?: string | null): Entry {
  if (stored)
    row.html = namesIn(stored)
      .map((name) => addTag(0, name))
      .join('');
  return row;
}

/**
 * Trimming removes the space left over when either part is missing: `+44` and `20` give `+44 20`,
 * no code and `20` give just `20`.
 */
const withCode = ({ extra, value }: Pick<ContactDetail, 'extra' | 'value'>): string =>
  `${extra ?? ''} ${value ?? ''}`.trim();

/**
 * Works on a copy, so that the stored value stays as it was for the actions, which use it and not
 * the text on show.
 */
const shown = (detail: ContactDetail): ContactDetail => ({ ...detail, value: detailText(detail) });

const KINDS = ['Mobile', 'Work Phone', 'Home Phone', 'Phone', 'Email'];

/** A phone call or text message goes with `phoneProps`, an e-mail with `emailProps`. */
function detailEntry(detail: ContactDetail, phoneProps: object, emailProps: object): Entry {
  const { type, datatype, value } = detail;
  // A type outside the known kinds falls back on its datatype. A detail of type `Assistant` with
  // datatype `Phone` keeps `Assistant` as its heading but can be called like any phone.
  const kind = KINDS.includes(type) ? type : datatype || type;
  const text = withCode(shown(detail));
  // Without a value there is nothing to call or write to, so the row gets no actions and `swipe`
  // is false.
  const swipeLeft = value ? actionsFor(kind, detail, phoneProps, emailProps) : [];
  return { data: { text: type, swipe: swipeLeft.length > 0, swipeLeft }, value: text };
}

function actionsFor(
  kind: string,
  detail: ContactDetail,
  phoneProps: object,
  emailProps: object,
): Action[] {
  const call = (phonenumber: string): Action => ({
    class: 'action-call',
    text: 'CALL',
    icon: 'phone',
    props: { phonenumber, ...phoneProps },
  });
  switch (kind) {
    case 'Mobile': {
      // One formatted number serves both the call and the text message.
      const phonenumber = formatMobileNumber(detail.extra, detail.value);
      const props = { phonenumber, ...phoneProps };
      return [
        call(phonenumber),
        { class: 'action-sms bg-orange', text: 'SMS', icon: 'message', props },
      ];
    }
    case 'Work Phone':
    case 'Home Phone':
    case 'Phone':
      return [call(withCode(detail))];
    case 'Email': {
      const props = { email: String(detail.value).trim(), ...emailProps };
      return [{ class: 'action-email', text: 'EMAIL', icon: 'mail', props }];
    }
    // Details of other kinds are shown as text only.
    default:
      return [];
  }
}
