/*
 * Draws a client's own details, its people and its places into a pane, and acts on taps on the
 * buttons in them. The frame and the listeners are set up once; after that the returned function
 * draws the three lists again from card.viewData, which must hold the record by then. The
 * listeners sit on the pane and not on the rows, so they outlive each redraw.
 */
import type { Id } from '../../../core/values';
import { find, on } from '../../../page-kit';
import { otherApps } from '../../../platform/other-apps';
import { emailContact } from '../../../shell/messages/email-contact';
import { writeSMS } from '../../../shell/messages/write-sms';
import { keepSections } from '../../documents/keep-sections';
import { card, editContact, editLocation } from './card';
import { billingEntries, people, places } from './entries';
import { locationTabs } from './location-tabs';
import tClientBilling from './tClientBilling.hbs';
import tClientViewContactDetails from './tClientViewContactDetails.hbs';
import tClientViewDetails from './tClientViewDetails.hbs';
import tClientViewLocationDetails from './tClientViewLocationDetails.hbs';

/** The client itself, its people and its places. All of it is on the device. */
export function drawBilling(pane: HTMLElement): () => void {
  pane.innerHTML = tClientBilling();
  const taps = {
    '.clientview-newcontact': billingTaps.newContact,
    '.clientview-newlocation': billingTaps.newLocation,
    '.contact-edit': billingTaps.editContact,
    '.location-edit': billingTaps.editLocation,
    '.action-call': billingTaps.call,
    '.action-sms': billingTaps.sms,
    '.action-email': billingTaps.email,
  };
  for (const [selector, act] of Object.entries(taps)) {
    on(pane, 'click', selector, (event, link) => {
      // A tap on "Edit" doesn't open the row that it belongs to.
      if (link.closest('.clientview-head')) event.stopPropagation();
      act(link);
    });
  }
  locationTabs.init(find(pane, '#clientviewPage_location'));

  // The markup that was last drawn, by list. It is compared with new markup and not with the page,
  // which may have changed since through taps and fetched notes.
  const shown: Record<string, string> = {};
  const showRecord = (): void => {
    for (const [selector, markup] of Object.entries(lists())) {
      // What people have fetched for a place stays while the places are as they were.
      if (shown[selector] === markup) continue;
      shown[selector] = markup;
      const list = find(pane, selector);
      // Sections that people have opened stay open although their rows are replaced.
      keepSections(list, () => {
        list.innerHTML = markup;
      });
    }
  };
  showRecord();
  return showRecord;
}

/**
 * A function, so that each call reads the record that the card holds at that moment.
 */
const lists = (): Record<string, string> => ({
  '#clientviewPage_content': tClientViewDetails([{ entries: billingEntries(card.viewData) }]),
  '#clientviewPage_people': tClientViewContactDetails(people(card.viewData.contacts)),
  '#clientviewPage_location': tClientViewLocationDetails(places(card.viewData.locations)),
});

/**
 * These are handed to the listeners as bare functions, so none of them may use "this".
 */
export const billingTaps = {
  call({ dataset }: HTMLElement): void {
    otherApps.open(`tel:${withoutBlanks(dataset.phonenumber)}`);
  },
  sms({ dataset }: HTMLElement): void {
    const { primaryContact: contactID = 0 } = card.viewData.details;
    writeSMS({ to: withoutBlanks(dataset.phonenumber), contactID });
  },
  email({ dataset }: HTMLElement): void {
    // This is data-contactid on the button itself, not the data-contact-id of the row that
    // idAround looks for.
    emailContact(dataset.contactid ?? 0, dataset.email);
  },
  editContact: (link: HTMLElement): void => editContact(idAround(link, 'contactId')),
  newContact: (): void => editContact(0),
  editLocation: (link: HTMLElement): void => editLocation(idAround(link, 'locationId')),
  newLocation: (): void => editLocation(0),
};

/**
 * "02 9999 0000" becomes "0299990000", and a missing number an empty text.
 */
const withoutBlanks = (text = ''): string => text.replace(/\s/g, '');

/**
 * Searches from the link outwards. The id comes as text, such as "12".
 */
const idAround = (link: HTMLElement, name: 'contactId' | 'locationId'): Id =>
  link.closest<HTMLElement>(name === 'contactId' ? '[data-contact-id]' : '[data-location-id]')
    ?.dataset[name] ?? 0;
