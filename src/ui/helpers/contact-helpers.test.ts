/*
 * Tests how contacts are cleaned for lists, how detail rows become a payload, how choices are read
 * from replies and how a form is posted. Before each test a new sample company is made and its
 * address put into the host page's settings. A test sets a reply, calls the helper, and can then
 * read back the request that arrived.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { hostPage } from '../host-page';
import { ContactHelpers, generateCustomFieldsPayload } from './contact-helpers';

let company: TestCompany;

beforeEach(async () => {
  company = await sampleCompany();
  hostPage.myNS = { config: { server: company.address }, session: {} };
});

test('a contact is made ready for lists and search', () => {
  const website = { type: 'Website', value: 'Shop' };
  const mobile = { type: 'Mobile', value: '7', extra: '+61' };
  const custom = { 7: website, 3: mobile, 9: { type: 'Age', value: 12 } };
  // Integer keys are walked in ascending order, so the mobile under 3 comes before the website
  // under 7. In the index the empty last name leaves two blanks before "+617", the website has a
  // blank in place of a country code, and the age is missing because 12 is a number and not a
  // text.
  expect(ContactHelpers.cleanse({ firstName: 'Jo', lastName: 'false', custom })).toEqual({
    firstName: 'Jo',
    lastName: '',
    custom: [mobile, website, custom[9]],
    name: 'Jo',
    searchIndex: 'jo  +617  shop',
  });
  // The index is just the blank that joins two empty names, and no `custom` member is added.
  expect(ContactHelpers.cleanse({ lastName: false })).toEqual({
    lastName: '',
    name: null,
    searchIndex: ' ',
  });
});

test('details travel by their place, with a country code only where one belongs', () => {
  const row = (type: string, datatype: string) => ({ type, datatype, value: '5', extra: '+44' });
  const custom = [row('Email', 'Phone'), row('Pager', 'Phone'), row('Pager', 'Text'), {}];
  const payload = generateCustomFieldsPayload({ custom });
  // A standard type goes before the datatype: "Email" has no country code even with the datatype
  // "Phone". "Pager" is no standard type, so there the datatype decides.
  expect(Object.entries(payload).map(([place, { extra }]) => [place, extra])).toEqual([
    ['0', ''],
    ['1', '+44'],
    ['2', ''],
    ['3', ''],
  ]);
  expect(payload[3]).toEqual({ id: 0, choice: '', extra: '', value: '', datatype: '' });
  expect(generateCustomFieldsPayload({ custom: { 0: custom[0] ?? {} } })).toEqual({});
});

test('choices come from the server; without an answer there are none', async () => {
  const titled = (...titles: string[]) => titles.map((title) => ({ title }));
  const option = (value: unknown, label = value) => ({ value, label });
  await company.reply('dbtable', 'crm_client_statuses', {
    body: { data: { Active: { title: 'Still with us' }, Gold: { title: 'Gold' } } },
  });
  // Under a name, the key is what counts as the status, so "Active" is dropped whatever its title
  // says.
  expect(await ContactHelpers.statuses()).toEqual([option('Gold')]);
  await company.reply('dbtable', 'crm_client_statuses', {
    body: { data: titled('Active', 'active', ' ', 'Gold') },
  });
  // In a list the keys are numbers and the title is compared instead, exactly as written: "active"
  // stays, "Active" and the blank go.
  expect(await ContactHelpers.statuses()).toEqual([option('active'), option('Gold')]);
  await company.reply('dbtable', 'crm_client_types', { body: { data: titled('Customer', '') } });
  expect(await ContactHelpers.clientTypes()).toEqual([option('Customer'), option('')]);

  await company.reply('dbtable', 'crm_report_client', {
    body: { data: [{ id: 4, companyname: 'Weir' }] },
  });
  expect(await ContactHelpers.clientNames({ length: 500 })).toEqual([option(4, 'Weir')]);
  const [request] = await company.requests('dbtable', 'crm_report_client');
  expect(request?.fields.data).toMatchObject({ start: '0', length: '500' });
  const onError = vi.fn();
  await company.reply('dbtable', 'crm_report_client', { body: { data: {} } });
  // An object has no `map`, so reading the reply throws inside the success callback. That counts
  // as a failure: `onError` is told and the list stays empty.
  expect(await ContactHelpers.clientNames({ onError })).toEqual([]);
  expect(onError).toHaveBeenCalledOnce();
});

test('a form goes to the page that is named, and a reply with an error is an answer', async () => {
  await company.reply('crm', 'search', { body: { error: 'None.' } });
  const onSuccess = vi.fn();
  const request = {
    url: company.address,
    post: 'search',
    data: { q: 'ann', length: 5 },
    onSuccess,
  };
  // This fetch takes no reply for a refusal, so one with an `error` still reaches `onSuccess`.
  expect(await ContactHelpers.fetch(request)).toMatchObject({ error: 'None.' });
  expect(onSuccess).toHaveBeenCalledOnce();
  const [sent] = await company.requests('crm', 'search');
  // The `length` in the data is a field of the form; the page size in `data[length]` keeps its
  // default of 50.
  expect(decodeURIComponent(sent?.body ?? '')).toBe(
    'global=true&post=search&type=crm&_ajax=true&data[start]=0&data[length]=50&q=ann&length=5',
  );
});
