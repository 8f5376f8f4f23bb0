/*
 * Runs rules against a real open form and checks what they leave in its answers, its visibility
 * and its status. Each test draws one section with `show`, hands over its rules with `takeRules`
 * and sets them off, mostly through `change`, which acts as if `code` had a new answer. Scheduled
 * rules are flushed at once, but lookups and services answer through promises, so those tests poll
 * or settle before they look. Alerts of both kinds end up in one list, which is emptied before
 * each test.
 */
import { afterEach, beforeEach, describe, expect, it, test, vi } from 'vitest';
import { lookupTables } from '../../../api/lookup-tables';
import { quillavenState } from '../../../namespace';
import { dialogs } from '../../../platform/dialogs';
import { sampleCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import {
  answersTo,
  element,
  entries,
  section,
  settled,
  showForm,
  text,
} from '../../../testing/open-form';
import { takeRules } from '../../definition/load';
import { flushPending } from '../../effects';
import { openForm } from '../../open-form';
import type { AnswerData, FormElement } from '../../types';
import type { formEvent } from './form-event';
import type { Rule, RulesFile } from './rules-file';

freshDevice();

/**
 * Rules refer to elements by name, so each field that they touch gets one.
 */
const named = (name: string, field: FormElement): FormElement => ({ ...field, name });
const code = named('code', text('Code'));
const note = named('note', text('Note'));
/**
 * Starts out hidden, so that a rule that shows it makes a difference. It often serves as the sign
 * that a rule has run.
 */
const hidden = named('hidden', text('Hidden', { visible: 0 }));
const kind = named(
  'kind',
  element('formMultiple', {
    choiceType: 'radio',
    value: { 1: { item: 'Gas' }, 2: { item: 'Oil' } },
  }),
);
const result = named('result', text('Result'));
/**
 * Has no formula of its own here; the tests that need an answer in it put one there.
 */
const total = named('total', element('formCalculate', { calculation: '' }));
const price = named('price', text('Price'));
/**
 * `price` is only reachable as a column of this table, which makes its answers belong to rows such
 * as `0_1`.
 */
const table = element('formRow', { value: 'Parts', baseWidth: '640px' }, { children: [price] });

const show = (...answers: AnswerData[]): Promise<HTMLElement> =>
  showForm([section([code, note, hidden, result, kind, total, table])], ...answers);
/**
 * Reads the stored answer rather than the page; undefined when there is none at that index.
 */
const answer = (field: FormElement, index: string | number = 0): unknown =>
  (openForm.storeData[field.id]?.[index]?.value as { text: unknown } | undefined)?.text;
const isShown = ({ id }: FormElement): boolean => openForm.objects.formObject.isVisible(id, 0);

let alerts: unknown[];
beforeEach(() => {
  alerts = [];
  // Unknown methods and failed calculations use the window's alert, lookups and services the
  // dialogs'. Both are caught in the order in which they come.
  vi.spyOn(window, 'alert').mockImplementation((message) => void alerts.push(message));
  vi.spyOn(dialogs, 'alert').mockImplementation(async (message) => void alerts.push(message));
});
// The offline mode is plain state that restoring the mocks doesn't reset, so it is put back by
// hand for the next test.
afterEach(() => {
  openForm.clear();
  vi.restoreAllMocks();
  quillavenState.offlineMode = false;
});

/** Runs rules as if the code had changed. */
async function change(value: unknown, ...rules: Rule[]): Promise<void> {
  // The value only reaches `matches`. Conditions, calculations and queries read the stored answer
  // of `code`, so a test that needs one has to give it to `show` first.
  takeRules({ code: rules });
  openForm.eventV1?.handleEvent(value, code.id, 0);
  // Each rule is scheduled after a rest; this runs them without waiting. What a rule has asked of
  // a promise is still open afterwards.
  flushPending();
}

/**
 * Placed last in a list, it tells whether the list was run to its end.
 */
const toNote = { method: 'set_value', target: { note: 'set' } };

test('rules run in order until one doesn’t match', async () => {
  await show();
  const matches = (type: string, ...values: unknown[]): Rule => ({
    matches: { type, data: values.map((value) => ({ value })) },
    type: 'changeStatus',
    data: { status: 'urgent' },
  });
  // Any type but `any` goes by the last value alone. Here 2 is compared with 1, so the list ends:
  // `hidden` is shown already, but neither the status nor the note is set.
  await change(1, { method: 'set_visible', target: { hidden: 0 } }, matches('last', 1, 2), toNote);
  expect([isShown(hidden), answer(note), openForm.formExtraStoreData]).toEqual([true, '', {}]);
  // With `any`, the number 1 equals the text "1", so the status changes and the list goes on to
  // the note.
  await change(
    '1',
    { method: 'set_invisible', target: { hidden: 0 } },
    matches('any', 1, 2),
    toNote,
  );
  expect([isShown(hidden), answer(note), openForm.formExtraStoreData]).toEqual([
    false,
    'set',
    { status: 'urgent' },
  ]);
  // An unknown method is reported by its name, and the rules after it are left out.
  await change(1, { method: 'dance' }, toNote);
  expect(alerts).toEqual(['dance']);
});

// Within one element a single accepted text is enough, but every element that is named must agree.
// A bare text is taken apart into its letters, so "Open" offers "O", "p", "e" and "n", none of
// which is the answer. The number 7 equals " 7.0 ", because a text is turned into a number when it
// meets one.
it.each<[string, Rule['when'], boolean]>([
  ['a text that is given', { code: ['Shut', 'Open'] }, true],
  ['another text', { code: ['Shut'] }, false],
  ['the letters of a single text', { code: 'Open' }, false],
  ['a number written otherwise', { note: [7] }, true],
  ['the text of a chosen option', { kind: ['Oil'] }, true],
  ['two answers of which one isn’t given', { code: ['Open'], kind: ['Gas'] }, false],
  ['a calculation', { total: [5] }, false],
  ['an element that isn’t there', { nobody: ['Open'] }, false],
  ['nothing', undefined, true],
])('a rule that asks for %s: %j applies: %s', async (_what, when, does) => {
  // The calculation holds exactly the 5 that its case asks for, so that case fails for the type of
  // the element and not for its answer.
  await show(
    answersTo(code, { 0: { text: 'Open' } }),
    answersTo(note, { 0: { text: ' 7.0 ' } }),
    answersTo(kind, { 0: { 2: 'Oil', other: {} } }),
    answersTo(total, { 0: { text: 5 } }),
  );
  await change('Open', { method: 'set_visible', when, target: { hidden: 0 } });
  expect(isShown(hidden)).toBe(does);
});

test('an element has its rules under its name, else under its id', async () => {
  await show();
  const setting = (value: string): Rule[] => [{ method: 'set_value', target: { note: value } }];
  // `code` has rules under both its name and its id, and only those under the name run. `kind` has
  // a name too, but the file holds nothing under it, so its id is tried.
  takeRules({ code: setting('by name'), [code.id]: setting('by id'), [kind.id]: setting('kind') });
  openForm.eventV1?.handleEvent('', code.id, 0);
  flushPending();
  expect(answer(note)).toBe('by name');
  openForm.eventV1?.handleEvent('', kind.id, 0);
  flushPending();
  expect(answer(note)).toBe('kind');
  expect((openForm.eventV1 as formEvent).validateID('nobody')).toBe(false);
});

describe('a calculation', () => {
  // With 3 and 2.5 the first gives 7.5. The difference of 7.2 and 6.9 is slightly off 0.3 in
  // floating point and comes out right through rounding to 8 places. A missing answer, a division
  // by zero and a formula without `value =` give an empty text, silently. Only a text that isn't a
  // number is told, in a message where the missing `total` is left blank.
  it.each([
    ['value = [code] * [note]', '7.5', []],
    ['value = 7.2 - 6.9', '0.3', []],
    ['value = [total] * [note]', '', []],
    ['value = [note] / 0', '', []],
    ['value = [total]', '', []],
    ['[code] * 2', '', []],
    [
      'value = [hidden] - [total]',
      '',
      ['Error with calculation - value = open - \n\nOnly numbers can be calculated'],
    ],
  ])('%s gives %j', async (calculation, expected, told) => {
    await show(
      answersTo(code, { 0: { text: '3' } }),
      answersTo(note, { 0: { text: '2.5' } }),
      answersTo(hidden, { 0: { text: 'open' } }),
    );
    // The targets are a list here, where other rules have an object; a calculation takes the
    // values of either.
    await change('3', { method: 'calculation', calculation, target: ['price', 'result'] });
    expect([answer(result), alerts]).toEqual([expected, told]);
  });
});

describe('a lookup table', () => {
  // `nobody` finds no element, so `code` is what is asked. One column fills two elements of
  // different types: a text and a choice.
  const rule: Rule = {
    method: 'local_db',
    table: 'Fault Codes',
    where: { Code: { type: 'like', value: ['code', 'nobody'] } },
    select: { Meaning: ['note', 'kind'] },
    order: { Code: 'asc' },
  };
  const rows = [{ Meaning: 'No ignition' }, { Meaning: 'Flame lost' }];

  test('offers all that is found in choices and writes the last into texts', async () => {
    await show(answersTo(code, { 0: { text: 'E0' } }));
    const fetch = vi.spyOn(lookupTables, 'fetch').mockResolvedValue(rows as never);
    // The second rule runs only once the rows have been applied, so waiting for `hidden` to show
    // means waiting for the lookup.
    await change('E0', rule, { method: 'set_visible', target: { hidden: 0 } });
    await expect.poll(() => isShown(hidden)).toBe(true);
    // The selected column arrives in lower case, whereas the field of the condition and the order
    // keep their spelling.
    expect(fetch).toHaveBeenCalledWith('Fault Codes', {
      select: ['meaning'],
      where: [{ type: 'like', field: 'Code', value: ['E0'] }],
      order: { Code: 'asc' },
    });
    expect(answer(note)).toBe('Flame lost');
    // The found texts become options with keys of their own, `_1` and `_2`, and none of them is
    // chosen.
    expect(openForm.getValue(kind.id, 0)).toEqual({
      other: { _1: 'No ignition', _2: 'Flame lost' },
    });
  });

  // `code` is unanswered, so the only condition has no value. The table still returns rows, yet
  // the old note is emptied instead of taking "Flame lost".
  test('gives nothing as long as nothing is asked', async () => {
    await show(answersTo(note, { 0: { text: 'old' } }));
    vi.spyOn(lookupTables, 'fetch').mockResolvedValue(rows as never);
    await change('', { ...rule, select: { meaning: ['note'] } });
    await expect.poll(() => answer(note)).toBe('');
  });

  test('that answers late doesn’t undo what came since', async () => {
    await show(answersTo(code, { 0: { text: 'E01' } }));
    // Keeps each lookup open until the test answers it, so that the two can be answered in
    // reverse.
    const found: ((rows: unknown[]) => void)[] = [];
    vi.spyOn(lookupTables, 'fetch').mockImplementation(
      () => new Promise((resolve) => void found.push(resolve as never)) as never,
    );
    const asked = { ...rule, select: { meaning: ['note'] } };
    await change('E01', asked);
    // Changes the stored answer directly, because `change` doesn't. The first lookup remembers
    // "E01" and compares it with what is stored when its rows arrive.
    (openForm.storeData[code.id] as AnswerData[string])[0] = {
      ...(openForm.storeData[code.id]?.[0] as AnswerData[string][number]),
      value: { text: 'E02' },
    };
    await change('E02', asked);
    // The second lookup finds "E02" as it was asked and writes "second". The first then finds
    // "E02" instead of "E01", so its rows are dropped.
    found[1]?.([{ meaning: 'second' }]);
    found[0]?.([{ meaning: 'first' }]);
    await settled();
    expect(answer(note)).toBe('second');
  });

  test('that can’t be read ends the list, with its failure shown', async () => {
    await show();
    const fetch = vi.spyOn(lookupTables, 'fetch').mockRejectedValue(new Error('no such column'));
    await change('E0', rule, toNote);
    await expect.poll(() => alerts).toEqual(['no such column']);
    // A rejection without a failure also ends the list but shows nothing, so the count of alerts
    // stays at one and the note stays empty.
    fetch.mockRejectedValue(undefined);
    await change('E0', rule, toNote);
    await settled();
    expect([alerts.length, answer(note)]).toEqual([1, '']);
  });
});

test('a service is asked through the company’s server, and only on line', async () => {
  const company = await sampleCompany();
  await show(answersTo(code, { 0: { text: 'A&B' } }));
  // `nobody` stands on both sides: as a parameter it has no answer to send, and as a field it
  // takes nothing from the reply. `more` isn't named in `fields` at all.
  const rule: Rule = {
    method: 'api',
    apiID: 'warranty',
    url: 'https://warranty.example/units',
    params: { serial: 'code', none: 'nobody' },
    fields: { until: 'note', other: 'nobody' },
  };
  await company.reply('form', 'askForRule', {
    body: { data: { until: '<b>May</b>', other: 1, more: 2 } },
  });
  await change('A&B', rule);
  // The markup has to arrive as plain text, letter for letter.
  await expect.poll(() => answer(note)).toBe('<b>May</b>');
  const [asked] = await company.requests('form', 'askForRule');
  expect(asked?.fields).toMatchObject({
    apiID: 'warranty',
    url: rule.url,
    params: { serial: 'A&B' },
  });

  await company.reply('form', 'askForRule', { error: 'No such unit.' });
  // Unlike a failed lookup, a refused request lets the next rule run. Each round writes a
  // different note, so that a poll can't be met by the one before.
  await change('A&B', rule, { method: 'set_value', target: { note: 'next' } });
  await expect.poll(() => answer(note)).toBe('next');
  // A basement without a signal.
  for (let times = 0; times < 5; times++) await company.reply('form', 'askForRule', { lost: true });
  await change('A&B', rule, toNote);
  await expect.poll(() => answer(note)).toBe('set');
  // Offline the rule stops at its message before it asks the service, and the list still goes on.
  quillavenState.offlineMode = true;
  await change('A&B', rule, { method: 'set_value', target: { note: 'last' } });
  await expect.poll(() => answer(note)).toBe('last');
  expect(alerts).toEqual([
    'No such unit.',
    'No network connection could be established.',
    'You are required to log in online mode to fulfil this request.',
  ]);
});

test('the status with which a form opens shows, hides and answers', async () => {
  await show();
  // Spaces matter between two texts but not against a number: " -1" equals the number -1, while "
  // Ok" isn't "Ok". The entries are applied in order, so `code`, hidden by the first, is shown
  // again by the last.
  const file: RulesFile = Object.assign(
    {},
    {
      _: {
        status: {
          ' -1,9': { set_value: { note: 'new' }, visible: ['hidden'], invisible: ['code'] },
          ' Ok': { set_value: { note: 'not this' } },
          'Done,Ok': { visible: ['code'] },
        },
      },
    },
  ) as never;
  takeRules(file);
  openForm.eventV1?.warmup();
  flushPending();
  expect([answer(note), isShown(hidden), isShown(code)]).toEqual(['new', true, true]);
});

test('what fields set in each other on the page comes to an end', async () => {
  const page = await show();
  // Each of the two fields is set to one more than the other, so every result sets off the other's
  // rules.
  const next = (of: string): Rule[] => [
    {
      method: 'calculation',
      calculation: `value = [${of}] + 1`,
      target: { 0: of === 'code' ? 'note' : 'code' },
    },
  ];
  takeRules({ code: next('code'), note: next('note') });
  const input = page.querySelector<HTMLInputElement>(`#formText_${code.id}_0`) as HTMLInputElement;
  input.value = '1';
  input.dispatchEvent(new Event('change', { bubbles: true }));
  flushPending();
  // From 1 the results are 2, 3, 4, 5, 6 and 7 in turn, written to the note first; then the chain
  // stops. The input has to show the same 7 that is stored.
  expect([answer(note), answer(code), input.value]).toEqual(['6', '7', '7']);
});

test('from outside a table its column is meant as a whole', async () => {
  await show(
    answersTo(table, { 0: entries('0_1', '0_2') }),
    answersTo(price, { '0_1': { text: '1' }, '0_2': { text: '2' } }),
  );
  // `code` lies outside the table and changes at index 0, which is none of the table's rows.
  await change(
    1,
    { method: 'set_value', target: { price: 5 } },
    { method: 'set_invisible', target: { price: 0 } },
  );
  const answers = openForm.storeData[price.id] ?? {};
  // The value went into both rows, and no answer was made up at index 0, where the column has
  // none.
  expect(Object.keys(answers)).toEqual(['0_1', '0_2']);
  expect([answer(price, '0_1'), answer(price, '0_2')]).toEqual(['5', '5']);
  expect(Object.values(answers).map(({ visible }) => visible)).toEqual([false, false]);
  // Nothing drawn for the column may stay visible, whichever row it belongs to.
  expect(document.querySelectorAll(`[tbl-obj-id="${price.id}"]:not(.object-hidden)`)).toHaveLength(
    0,
  );
});
