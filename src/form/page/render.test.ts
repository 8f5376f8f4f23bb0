/*
 * Draws small forms and checks what drawing sets off. Rules, sums, saving and dumping are replaced
 * by recorders that write into one shared list, so their order can be compared across objects. The
 * flags and the definition must be in place before `show`, because rendering reads them at once.
 * Further tests cover a step that fails, the place where a form was begun, and the messages when
 * there is no position.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { api } from '../../api';
import { saved } from '../../api/db/form/saved';
import { myNS, quillaven } from '../../namespace';
import { pages } from '../../page-kit';
import { settled } from '../../testing/open-form';
import '../../shell/collapsible-sections';
import { freshDevice } from '../../testing/device';
import { takeDefinition } from '../definition/load';
import { flushPending } from '../effects';
import { openForm } from '../open-form';
import type { AnswerData, Definition } from '../types';

freshDevice();
Object.assign(quillaven, { api });
// Loaded dynamically because static imports run before any statement here, and this one is to find
// the device and `api` already set up.
await import('..');

const rules = { 3: { visible: 0 } };
const element = (id: number, objecttype: string, content: object, more = {}) => ({
  id,
  name: `e${id}`,
  objecttype,
  content: { visible: 1, ...content },
  ...more,
});
/**
 * Option 5 starts out chosen and carries a rule for field 3. The sum refers to field 3 and to e1,
 * the subheader that holds all three.
 */
const question = [
  element(2, 'formMultiple', {
    choiceType: 'dropdown',
    value: { 5: { item: 'Gas', event: rules } },
  }),
  element(3, 'formText', { question: 'Meter' }),
  element(4, 'formCalculate', { calculation: '[e3] + [e1]' }),
];
const definition = {
  header: [
    {
      content: { value: 'Check' },
      subheader: [element(1, 'formSubheader', { value: '' }, { question })],
    },
  ],
} as unknown as Definition;

const heading = ['title', 'longitude', 'latitude', 'location', 'datecreated', 'form_version']
  .map((name) => (name === 'title' ? '<input id="form_title">' : `<i id="form_${name}"></i>`))
  .join('');
const markup = `<div class="page">${heading}<p id="form_li_location" hidden></p><div id="formContent"></div></div>`;

const calls: unknown[][] = [];
const noting =
  (name: string) =>
  (...given: unknown[]): void =>
    void calls.push([name, ...given]);

function show(): HTMLElement {
  const page = pages.open('form', markup).element;
  openForm.render(page);
  return page;
}

beforeEach(() => {
  calls.length = 0;
  openForm.init(7);
  // These are plain assignments, which `restoreAllMocks` does not undo. Setting them before each
  // test also replaces a throwing rule left by the test before.
  openForm.objects.formMultiple.doEvent = noting('rule');
  openForm.objects.formCalculate.handle = noting('sum');
  vi.spyOn(openForm, 'save').mockImplementation(noting('save'));
  vi.spyOn(openForm.dump, 'initiate').mockImplementation(noting('dump'));
});

afterEach(() => {
  openForm.clear();
  Object.assign(openForm, { firstRun: false, formExtraData: null });
  vi.restoreAllMocks();
});

// The first two sums go through the names in the calculation: e3 gives its stored index '0', the
// section e1 the number 0. The last two come from fields that store their first values, which is
// put off until after the dump. With stored answers the save and the dump remain; without
// `firstRun` only the dump does.
it.each([
  [
    'that nobody has begun before',
    { firstRun: true },
    [
      ['rule', { id: '2', repeatedCount: '0' }, null, '5'],
      ['rule', { id: '2', repeatedCount: '0' }, null, 'other'],
      ['sum', 3, '0'],
      ['sum', 1, 0],
      ['save', undefined, false],
      ['dump'],
      ['sum', '2', '0'],
      ['sum', '3', '0'],
    ],
  ],
  [
    'begun on another device',
    { firstRun: true, hasStoredAnswers: true },
    [['save', undefined, false], ['dump']],
  ],
  ['opened again', {}, [['dump']]],
])('sets off what follows first answers in a form %s', async (_which, state, expected) => {
  Object.assign(openForm, state);
  takeDefinition(definition, {});
  const page = show();
  expect(page.querySelector('input.formText-input')).toBeTruthy();
  await expect.poll(() => calls).toEqual(expected);
  // Polling stops at the first match, so a call too many could still follow. The list is compared
  // again once the form has settled.
  await settled();
  expect(calls).toEqual(expected);
});

it('keeps a first answer that its field can not show', () => {
  Object.assign(openForm, { firstRun: true });
  const dates = [element(2, 'formText', { choiceType: 'date' })];
  const subheader = [element(1, 'formSubheader', {}, { question: dates })];
  const begun = { 2: { 0: { value: { text: 'soon' } } } } as unknown as AnswerData;
  takeDefinition({ header: [{ content: {}, subheader }] } as unknown as Definition, begun);
  show();
  // A date input shows 'soon' as empty. What is pending has to run before the answer is read, or
  // an overwrite by that empty value would go unnoticed.
  flushPending();
  expect(openForm.getValue(2, 0)).toEqual({ text: 'soon' });
});

it('goes on when a step fails', () => {
  Object.assign(openForm, { firstRun: true });
  openForm.objects.formMultiple.doEvent = () => {
    throw new Error('broken rule');
  };
  takeDefinition(definition, {});
  expect(show().querySelector('.formText-input')).toBeTruthy();
  expect(calls).toContainEqual(['dump']);
});

it('finds out where a form was begun, and keeps it with the form', async () => {
  const update = vi.spyOn(saved.update, 'promise').mockResolvedValue();
  const { geo } = api.network;
  vi.spyOn(geo.getCoords, 'promise').mockResolvedValue({ lat: -33.8, lng: 151.2 });
  vi.spyOn(geo.resolveCoordsToAddress, 'promise').mockResolvedValue('Ultimo');
  takeDefinition(definition, {});
  Object.assign(openForm, {
    formSaveID: 12,
    formExtraData: { title: 'A <b>', longitude: 0, version: 3 },
  });
  const page = show();
  const shown = (name: string): string | null | undefined =>
    page.querySelector(`#form_${name}`)?.textContent;
  await expect.poll(() => shown('location')).toBe('Ultimo');
  expect([shown('longitude'), shown('latitude'), shown('form_version')]).toEqual([
    '151.2',
    '-33.8',
    '3',
  ]);
  expect(page.querySelector('input')?.value).toBe('A <b>');
  // The coordinates are kept first. The address needs a second lookup, so it follows in an update
  // of its own.
  expect(update.mock.calls).toEqual([
    [12, { longitude: 151.2, latitude: -33.8 }],
    [12, { location: 'Ultimo' }],
  ]);

  // A form that already has its location is not looked up again: the count of updates stays at 2.
  Object.assign(openForm, { formExtraData: { longitude: '0', latitude: '5', location: 'Bondi' } });
  const next = show();
  expect(next.querySelector('#form_location')?.textContent).toBe('Bondi');
  expect(next.querySelector('p')?.hidden).toBe(false);
  expect(update).toHaveBeenCalledTimes(2);
});

const NO_POSITION =
  'Failed to capture geo-coordinates. Please ensure your location services are enabled.';

// An empty reason gives way to the general message, while a reason with text is passed on
// unchanged.
it.each([
  ['', NO_POSITION],
  ['Could not access Geo-location services.', 'Could not access Geo-location services.'],
])('tells why there is no position (%j)', async (failure, message) => {
  vi.spyOn(api.network.geo.getCoords, 'promise').mockRejectedValue(failure);
  await expect(openForm.getFormGeocoords(document)).rejects.toBe(message);
});

it('keeps nobody waiting for a position when the company has switched them off', async () => {
  const { companyFlags } = myNS.session;
  myNS.session.companyFlags = myNS.companyFlags.FLAG_GEOLOCATION_DISABLED;
  await expect(openForm.getFormGeocoords(document)).rejects.toBe(NO_POSITION);
  // The session is shared between tests, and `restoreAllMocks` does not cover a plain assignment.
  myNS.session.companyFlags = companyFlags;
});
