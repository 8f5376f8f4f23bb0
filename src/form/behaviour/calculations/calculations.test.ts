/*
 * Runs calculations on a form that is really open and checks what gets stored, what is drawn and
 * what is passed on. Most cases build their elements, open them with answers already in place,
 * report a change and then work off what is pending at once, so no test waits on the clock. A
 * formula finds its elements by name, while answers and page elements are looked up by id and
 * index. An index such as 0_2 means a row inside section 0, and a plain 0 means the section
 * itself.
 */
import { afterEach, beforeEach, describe, expect, it, test, vi } from 'vitest';
import { freshDevice } from '../../../testing/device';
import { answersTo, element, entries, section, showForm, text } from '../../../testing/open-form';
import { flushPending } from '../../effects';
import { openForm } from '../../open-form';
import type { AnswerData, FormElement } from '../../types';

freshDevice();

const named = (name: string, field: FormElement): FormElement => ({ ...field, name });
const number = (name: string, content = {}): FormElement => named(name, text(name, content));
/**
 * The given content is spread last, so a case can replace the two decimals, even with undefined,
 * which makes the rounding fall back to seven.
 */
const calculation = (name: string, formula: string, content = {}): FormElement =>
  named(name, element('formCalculate', { calculation: formula, decimalSpaces: 2, ...content }));

const told = (field: FormElement, values: Record<string, unknown>): AnswerData =>
  answersTo(
    field,
    Object.fromEntries(Object.entries(values).map(([at, value]) => [at, { text: value }])),
  );
const result = ({ id }: FormElement, index: string | number = 0): unknown =>
  (openForm.storeData[id]?.[index]?.value as { text: unknown } | undefined)?.text;
const shown = ({ id }: FormElement, index: string | number = 0): string | null | undefined =>
  document.getElementById(`formCalculate_${id}_${index}`)?.textContent;

let alerts: string[];
// calculate() catches its errors and reports them through window.alert, so a sum that fails would
// not fail a test by itself. Collecting the messages makes such failures visible.
beforeEach(() => {
  alerts = [];
  vi.spyOn(window, 'alert').mockImplementation((message) => void alerts.push(message));
});
// The spies sit on objects that all tests share, and one test fakes the timers, so both are put
// back before the next form opens.
afterEach(() => {
  openForm.clear();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

/** Has everything calculated in which the field is named. */
function settle({ id }: FormElement, index: string | number | null = 0): void {
  // handle() only schedules. Flushing then runs the calculations together with those that their
  // results set off, so a whole chain is done when this returns. With null as index, all instances
  // of the field count as changed.
  openForm.objects.formCalculate.handle(id, index);
  flushPending();
}

describe('an answer counts as its type has it', () => {
  const option = (choiceType: string) => ({ choiceType });
  // Times count as hours with the minutes as decimals, so 2:30 pm is 14.3 and not 14.5. Dates
  // count in seconds since 1970, so one minute past is 60. Multiple choices add up the numbers in
  // their texts, here 3 + 2, without the 9 under "other". A table counts its entries.
  it.each<[string, FormElement, unknown, number]>([
    ['an amount', text(''), { text: '$1,000.50' }, 1000.5],
    ['a negative one', text(''), { text: '$-5' }, -5],
    ['one with the sign in front', text(''), { text: '-$5' }, 5],
    ['with its unit', text(''), { text: '12.5 kPa' }, 12.5],
    ['what is taken for a time', text(''), { text: '12 rpm' }, 0],
    ['one in brackets', text(''), { text: '(5)' }, 0],
    ['no number', text(''), { text: 'n/a' }, 0],
    ['an afternoon', text('', option('time')), { text: '2:30 pm' }, 14.3],
    ['noon', text('', option('time')), { text: '12:05 PM' }, 12.05],
    ['after midnight', text('', option('time')), { text: '12:15 am' }, 0.15],
    ['an empty time', text('', option('time')), { text: '' }, 0],
    ['a date', text('', option('date')), { text: '1 Jan 1970 00:01 UTC' }, 60],
    ['no date', text('', option('date')), { text: 'soon' }, 0],
    ['scores', element('formMultiple'), { 1: 'Good 3', 2: '$2 extra', other: { _1: '9' } }, 5],
    ['a sentence, which ends with a point', element('formMultiple'), { 1: 'Within 12 months.' }, 0],
    ['a digit in brackets', element('formMultiple'), { 1: 'Good (5)' }, 0],
    ['a slider', element('formSlider'), '7', 7],
    ['entries', element('formRow', {}, { children: [] }), entries('0_1', '0_2'), 2],
    ['a code', element('formBarcode'), { text: '12' }, 0],
  ])('%s', async (_what, field, value, counted) => {
    const total = calculation('total', `[${field.name}]`, { decimalSpaces: 3 });
    await showForm([section([field, total])], answersTo(field, { 0: value }));
    settle(field);
    expect(result(total)).toBe(counted);
  });
});

// 1.005 is kept a little too low by the machine; the nudge makes it 100.500001 hundredths, which
// rounds to 101. An empty setting means no decimals, a missing one means seven. -0.004 would round
// to -0, which toEqual tells apart from 0.
it.each([
  [1.005, 2, 1.01, '$ 1.01 each'],
  [-2.5, 0, -2, '$ -2 each'],
  [1234.5, '', 1235, '$ 1,235 each'],
  [2 / 3, undefined, 0.6666667, '$ 0.6666667 each'],
  [3e-7, undefined, 3e-7, '$ 0.0000003 each'],
  [-0.004, 2, 0, '$ 0.00 each'],
  [1 / 0, 2, '', '$ – each'],
  ['abc', 2, 0, '$ 0.00 each'],
])('%s with %j decimals is stored as %s and shown as %s', async (value, decimals, kept, seen) => {
  const total = calculation('total', '', {
    decimalSpaces: decimals,
    preText: '$',
    postText: 'each',
  });
  const page = await showForm([section([total])]);
  openForm.setValue(total.id, 0, value);
  expect([result(total), shown(total)]).toEqual([kept, seen]);
  // Drawing the form anew takes the text from the stored answer, and it has to match what was
  // written straight to the page before.
  openForm.render(page);
  expect(shown(total)).toBe(seen);
});

describe('a calculation', () => {
  const quantity = number('quantity');
  const price = number('price', { ignoreIfHidden: 1 });
  const amount = calculation('amount', '[quantity] * [price]');
  const rate = number('rate', { ignoreIfHidden: 1 });
  const charge = calculation('charge', '[quantity] * [rate]');
  const table = element(
    'formRow',
    { value: 'Parts' },
    { children: [quantity, price, amount, charge] },
  );
  const perUnit = calculation('perUnit', '[amount] + 1');
  const total = calculation('total', '[amount] + [amount]', { decimalSpaces: 0 });

  /** A unit can stand in the form more than once; here it does so twice, with three rows in all. */
  const open = (): Promise<HTMLElement> => {
    const unit = section([rate, table, perUnit], { repeatable: 1 });
    // The zeros are needed: a change without an index reaches just those instances of a
    // calculation that have an answer stored.
    return showForm(
      [unit, section([total], { repeatable: 0 })],
      answersTo(unit, { 0: {}, 1: {} }),
      told(rate, { 0: '10', 1: '100' }),
      answersTo(table, { 0: entries('0_1', '0_2'), 1: entries('1_1') }),
      told(perUnit, { 0: 0, 1: 0 }),
      told(quantity, { '0_1': '2', '0_2': '3', '1_1': '4' }),
      told(price, { '0_1': '5', '0_2': '6', '1_1': '7' }),
      told(amount, { '0_1': 0, '0_2': 0, '1_1': 0 }),
      told(charge, { '0_1': 0, '0_2': 0, '1_1': 0 }),
    );
  };

  test('in a row reads the row, in a section its rows, outside all of them', async () => {
    await open();
    settle(quantity, '0_2');
    expect([result(amount, '0_2'), result(amount, '0_1')]).toEqual([18, 0]);
    settle(quantity, null);
    expect(['0_1', '0_2', '1_1'].map((at) => result(amount, at))).toEqual([10, 18, 28]);
    // Each row gets the whole formula, so section 0 comes to (10 + 1) + (18 + 1) = 30 and section
    // 1 to 28 + 1 = 29. The total sees all three rows: 20 + 36 + 56 = 112.
    expect([result(perUnit, 0), result(perUnit, 1), result(total)]).toEqual([30, 29, 112]);
    expect(shown(total)).toBe(' 112 ');
    expect(alerts).toEqual([]);
  });

  test('in rows follows what stands above them, in their own instance', async () => {
    await open();
    // The rate stands above the rows, so a change in section 1 concerns just the rows whose index
    // begins there: 4 * 100 = 400. Section 0 keeps its zeros.
    settle(rate, 1);
    expect(['0_1', '0_2', '1_1'].map((at) => result(charge, at))).toEqual([0, 0, 400]);
  });

  test('leaves out what is hidden, if it is to, and takes it in again', async () => {
    await open();
    const { setVisible } = openForm.objects.formObject;
    setVisible(price.id, '0_1', false);
    flushPending();
    expect(result(amount, '0_1')).toBe(0);
    setVisible(price.id, '0_1', true);
    flushPending();
    // Row 0_2 was never calculated and still holds 0, so the total is 10 + 10 from the first row
    // alone.
    expect([result(amount, '0_1'), result(total)]).toEqual([10, 20]);
  });

  test('adds nothing up once its rows are gone', async () => {
    await open();
    // Gives the total a value first, so that the 0 below can't be the one it started with.
    settle(quantity, null);
    for (const { id } of [quantity, price, amount]) openForm.storeData[id] = {};
    settle(quantity, '1_1');
    settle(amount, '1_1');
    expect([result(total), shown(total)]).toEqual([0, ' 0 ']);
  });

  test('is done once for a burst of changes, and later the more there are', async () => {
    await open();
    vi.useFakeTimers();
    const calculate = vi.spyOn(openForm.objects.formCalculate, 'calculate');
    // The count outlives a form, so it has to start from nothing here. Ten changes then make the
    // wait 50 + 5 * 10 = 100 ms, and each cancels the one before.
    openForm.objects.formCalculate.coolOff = 0;
    for (let times = 0; times < 10; times += 1) settleLater();
    vi.advanceTimersByTime(99);
    expect(calculate).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1);
    expect(calculate.mock.calls).toEqual([['total', '0']]);

    // Half a second after a calculation the count is back at 0, so the next change waits only 55
    // ms.
    vi.advanceTimersByTime(500);
    settleLater();
    vi.advanceTimersByTime(55);
    expect(calculate).toHaveBeenCalledTimes(2);

    function settleLater(): void {
      openForm.objects.formCalculate.update('total', '0_1');
    }
  });
});

test('days are counted once both dates are there, in a table for the rows that have them', async () => {
  const first = number('first', { choiceType: 'date' });
  const last = number('last', { choiceType: 'date' });
  const days = calculation('days', '([last] - [first]) / 86400 + 1', { decimalSpaces: 0 });
  const table = element('formRow', { value: 'Leave' }, { children: [first, last] });
  await showForm(
    [section([table, days])],
    answersTo(table, { 0: entries('0_1', '0_2') }),
    told(first, { '0_1': '4 May 2026', '0_2': '1 June 2026' }),
    told(last, { '0_1': '', '0_2': '' }),
  );
  const answer = (index: string, text: string): unknown => {
    openForm.setValue(last.id, index, text);
    flushPending();
    return [result(days), shown(days)];
  };
  // Neither row has both dates, so there is no result at all, which differs from 0. Later each
  // complete row adds its own days: 4 + 1 = 5, then 1 + 1 = 2 more.
  expect(answer('0_1', '')).toEqual(['', ' – ']);
  expect(answer('0_1', '8 May 2026')).toEqual([5, ' 5 ']);
  expect(answer('0_2', '2 June 2026')).toEqual([7, ' 7 ']);
});

test('what can’t be worked out is shown, and the old result stays', async () => {
  const before = number('before');
  const drop = calculation('drop', '[before] - [after]');
  await showForm([section([before, drop])], told(before, { 0: '8' }), told(drop, { 0: 3 }));
  settle(before);
  // No element is called "after", so its brackets stay in the sum and the arithmetic gives up
  // before anything is stored.
  expect(alerts).toEqual(['Calculation Error \nObject: drop\nCalculation: (8 - [after])']);
  expect(result(drop)).toBe(3);
  expect(() => openForm.objects.formCalculate.handle(99999, 0)).toThrow('99999');
});

test('calculations that name each other come to an end', async () => {
  const start = number('start');
  const there = calculation('there', '[back] + [start]');
  const back = calculation('back', '[there]');
  await showForm([section([start, there, back])], told(start, { 0: '1' }));
  const calculate = vi.spyOn(openForm.objects.formCalculate, 'calculate');
  settle(start);
  // Each of the two results schedules the other calculation again. The limit is loose on purpose:
  // what counts is that the chain stops, not after how many steps.
  expect(calculate.mock.calls.length).toBeLessThan(25);
});

test('a result goes on to payments, rules and labels, and the next form hears nothing of it', async () => {
  const litres = number('litres');
  const due = calculation('due', '[litres] * 2');
  const payment = element('formPayment', { amountFrom: due.id });
  const mention = `<b class="mention" data-id="${due.id}"></b>`;
  const label = element('formLabel', { value: `Due: ${mention}` });
  const page = await showForm([section([litres, due, payment, label])], told(litres, { 0: '4' }));
  page.insertAdjacentHTML('beforeend', `<input id="form_Payment_price_${payment.id}_0">`);
  const handleEvent = vi.fn();
  openForm.eventV1 = { warmup() {}, handleEvent };
  openForm.objects.formCalculate.handle(litres.id, 0);
  // Nothing has been flushed yet, so closing the form must itself work off what is pending, while
  // the answers are still there to calculate with.
  openForm.clear();
  expect(handleEvent).toHaveBeenCalledExactlyOnceWith(8, due.id, '0');
  expect(page.querySelector<HTMLInputElement>(`#form_Payment_price_${payment.id}_0`)?.value).toBe(
    '8',
  );
  expect(page.querySelector('.formLabel-style')?.textContent?.trim()).toBe('Due: 8');
  const calculate = vi.spyOn(openForm.objects.formCalculate, 'calculate');
  flushPending();
  expect(calculate).not.toHaveBeenCalled();
});
