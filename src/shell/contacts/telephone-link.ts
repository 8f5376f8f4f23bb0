import { attrEncode } from '../../core/text';
import { on, pageObject } from '../../page-kit';
import { otherApps } from '../../platform/other-apps';

/** What the note of a call is told. Whatever isn't known is an empty text. */
export type CallSubject = [
  type: string,
  id: string,
  leadID: string,
  clientID: string,
  contactID: string,
  phoneNumber: string,
  invoiceID: string,
  jobID: string,
  name: string,
];

/** How many values tell what a call is about: type, id, lead, client, contact, invoice, job, name. */
const ABOUT = 8;
/** Where the number stands among them for the note of the call. */
const NUMBER = 5;

/** Template helper for a "Call" link: the number and what the call is about, as far as it is known. */
export function telephoneLink(...given: unknown[]): string {
  const [number = '', ...known] = given.map((value) => String(value ?? ''));
  const dialled = number.replaceAll(' ', '');
  const about = Array.from({ length: ABOUT }, (_none, place) => known[place] ?? '');
  const call = attrEncode(JSON.stringify(about.toSpliced(NUMBER, 0, dialled)));
  return `<a class="telephone-link" href="tel:${attrEncode(dialled)}" data-call="${call}">Call</a>`;
}

// The dialler may put the app to sleep, so the note of the call is begun before. Without one people still call.
on(document, 'click', '.telephone-link', async (event, link) => {
  event.preventDefault();
  const notes = await pageObject('notelistPage').catch(() => undefined);
  notes?.registerNoteCall(link, ...(JSON.parse(link.dataset.call ?? '[]') as CallSubject));
  otherApps.open((link as HTMLAnchorElement).href);
});
