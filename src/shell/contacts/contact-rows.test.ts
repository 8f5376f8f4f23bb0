/*
 * Renders contact and client rows into the page and uses them as people would, by their links. The
 * first test goes from contact details through contactRows to the actions offered and the numbers
 * to text. The second clicks a Call link, which hands its data to the note page and then to the
 * dialler; both are replaced by mocks, so nothing is dialled.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import type { ContactDetail } from '../../api/db/crm/contact-details';
import { myNS } from '../../namespace';
import { otherApps } from '../../platform/other-apps';
import { freshDevice } from '../../testing/device';
import { contactRows } from './contact-rows';
import tClientList from './tClientList.hbs';

beforeAll(freshDevice);

const detail = (type: string, value: string, extra = ''): ContactDetail => ({
  id: 1,
  datatype: '',
  type,
  value,
  extra,
});
const job = {
  callType: 'job' as const,
  callID: 90,
  leadID: 8,
  clientid: 1,
  contactid: 11,
  invoiceID: 5,
  jobID: 90,
};

function show(markup: string): HTMLElement[] {
  document.body.innerHTML = `<ul>${markup}</ul>`;
  return [...document.querySelectorAll('li')];
}

test('a contact is called, texted and e-mailed from its details', () => {
  myNS.session.countryCode = 'AU';
  const rows = show(
    contactRows(
      [
        detail('Email', 'ana@example.com'),
        detail('Work Phone', '02 9000 1234'),
        detail('Mobile', '0412 345 678'),
        detail('Mobile', '021 555 0100', '+64'),
        detail('Phone', ' '),
        detail('Website', 'example.com'),
      ],
      job,
    ),
  );
  const actions = rows.map((row) => [...row.querySelectorAll('a')].map((link) => link.textContent));
  // Six details give four rows: the blank Phone is empty once trimmed, and Website has no
  // template.
  expect(actions).toEqual([['Email'], ['Call'], ['Call', 'SMS'], ['Call', 'SMS']]);
  const texted = [...document.querySelectorAll<HTMLElement>('.job-client-sms')];
  expect(texted.map(({ dataset }) => dataset.number)).toEqual([
    '+61 412 345 678',
    '+64 21 555 0100',
  ]);
  // The last two are names that a plain object inherits. The templates sit in a Map, so looking
  // these up finds nothing and no row is drawn.
  const others = ['Website', 'constructor', '__proto__'].map((type) => detail(type, 'Jo'));
  expect(contactRows(others, job)).toBe('');
});

test('a call begins its note and is dialled without blanks', async () => {
  const dial = vi.spyOn(otherApps, 'open').mockReturnValue();
  // The check runs inside the mock, at the moment the note is begun. Were the dialler opened
  // first, it would throw here.
  const registerNoteCall = vi.fn(() => expect(dial).not.toHaveBeenCalled());
  Object.assign(window, { notelistPage: { registerNoteCall } });
  const [row] = show(
    tClientList({
      id: 1,
      companyName: 'Acme',
      lastTitle: 'A',
      primaryContact: 11,
      primaryContactPhone: '02 9000 1234',
      primaryContactName: `O'Neil "Jo" <b>`,
    }),
  );
  const link = row?.querySelector<HTMLAnchorElement>('.telephone-link');
  link?.click();
  // The click handler waits for the page object before it dials, so the call comes some time after
  // the click.
  await vi.waitFor(() => expect(dial).toHaveBeenCalledExactlyOnceWith('tel:0290001234'));
  // The arguments follow the order of CallSubject, with the number put in sixth, after the
  // contact. The name has quotes and a tag to show that it survives both JSON and the attribute.
  expect(registerNoteCall).toHaveBeenCalledExactlyOnceWith(
    link,
    'client',
    '1',
    '0',
    '1',
    '11',
    '0290001234',
    '0',
    '0',
    `O'Neil "Jo" <b>`,
  );
  expect(row?.getAttribute('last-title')).toBe('A');

  // Without a phone number the row offers no Call.
  const [unreachable] = show(tClientList({ id: 2, cacheData: [] }));
  expect(unreachable?.querySelector('.swipeout-actions-left')?.textContent?.trim()).toMatch(
    /^SMS\s+Email$/,
  );
});
