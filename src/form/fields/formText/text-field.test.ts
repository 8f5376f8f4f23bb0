/*
 * Draws small forms in a real browser page, types into their text fields, and compares two things:
 * the stored answer in openForm.storeData and the text that the field shows. The two differ on
 * purpose, since a format or a case goes into the answer while the field keeps what was typed
 * until it is left. Storing is delayed, so a test either polls for the answer or calls
 * flushPending to have it at once. The open form is shared by the whole module, so open() starts a
 * new one, and reopening with older answers plays the part of a form that is loaded again.
 */
import { beforeEach, describe, expect, it, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { api } from '../../../api';
import { geo } from '../../../api/network/geo';
import { date } from '../../../core/dates';
import { wait } from '../../../core/wait';
import { myNS, quillaven } from '../../../namespace';
import { find } from '../../../page-kit';
import { getTemplate } from '../../../shell/templates';
import { freshDevice } from '../../../testing/device';
import { settled } from '../../../testing/open-form';
import { pick } from '../../../testing/pick';
import { takeDefinition } from '../../definition/load';
import { flushPending } from '../../effects';
import { Searchable } from '../../lookups/searchable';
import { openForm } from '../../open-form';
import type { AnswerData, AnswerRecord, FormElement, Section, Settings } from '../../types';

freshDevice();
// Static imports are hoisted and run before this line. The entry is therefore imported dynamically
// below, so that it finds the fresh device and these globals in place.
Object.assign(quillaven, { api, views: {} });
await import('../..');

/**
 * A lookupTable of '0' stands for no lookup in these tests. The given content is spread last, so a
 * test can override it, even with undefined.
 */
const text = (id: number, content: Settings = {}): FormElement => ({
  id,
  name: `e${id}`,
  objecttype: 'formText',
  content: { question: `Question ${id}`, visible: 1, lookupTable: '0', ...content },
});

/** Opens a form and draws it. Sections have the ids 1, 2 and so on. */
function open(sections: [FormElement[], Settings?][], answers: AnswerData = {}): void {
  // A test may call open() twice. Answers taken from openForm.storeData are evaluated as an
  // argument before this runs, so they can be handed from the old form to the new one.
  openForm.init(7);
  openForm.formGUID = crypto.randomUUID();
  const subheader = sections.map(
    ([question, content], index): Section => ({
      id: index + 1,
      name: `s${index + 1}`,
      objecttype: 'formSubheader',
      question,
      content: { value: `Section ${index + 1}`, visible: 1, repeatable: 0, ...content },
    }),
  );
  // The answers go in together with the definition, before anything is drawn, so the fields are
  // drawn from them.
  takeDefinition({ header: [{ content: {}, subheader }] }, answers);
  document.body.innerHTML = '<div id="formPage_content"><div id="formContent"></div></div>';
  openForm._render(document.body);
  // The sections are unfolded by hand, because userEvent clicks and types as a person would and
  // needs fields that can be seen.
  for (const content of document.querySelectorAll('.qv-accordion-item-content')) {
    content.classList.add('qv-accordion-visible');
  }
}

/**
 * The index stands in the record as well as in the key under which a test files it. The type stays
 * formText even where the answer belongs to a row, as that is enough here.
 */
const answer = (id: number, value: unknown, repeatedCount: string | number = 0): AnswerRecord => ({
  id,
  repeatedCount,
  type: 'formText',
  objectname: '',
  visible: true,
  value,
});
/**
 * The index becomes part of the element's id, so instance 1 of field 10 is formText_10_1 and row 2
 * of instance 0 is formText_10_0_2.
 */
const input = (id: number, index: string | number = 0): HTMLInputElement =>
  document.getElementById(`formText_${id}_${index}`) as HTMLInputElement;
/**
 * Undefined means that there is no such answer, which differs from '', an answer that is there and
 * empty.
 */
const stored = (id: number, index: string | number = 0): unknown =>
  (openForm.storeData[id]?.[index]?.value as { text: unknown } | undefined)?.text;

// Spies on window.open, geo or Searchable would otherwise reach into the next test, and so would
// the rules and the label emitter that one of the tests puts into the shared form.
beforeEach(() => {
  vi.restoreAllMocks();
  Object.assign(openForm, { eventV1: null, labelEmitter: { emit() {} } });
});

describe('while somebody types', () => {
  test('the answer is stored as typed, with the field still in focus', async () => {
    open([[[text(10), text(11, { multiline: 1 })]]]);
    await userEvent.type(input(10), `5" <pipe> & 'tap'`);
    // Nothing is stored yet right after the last key. The poll below waits for the delayed store
    // while the field keeps its focus, so leaving the field can't be what stored it.
    expect(stored(10)).toBe('');
    await expect.poll(() => stored(10)).toBe(`5" <pipe> & 'tap'`);
    await userEvent.type(input(11), 'first{Enter}second');
    await userEvent.tab();
    // Sooner than while somebody types: timers run in the order in which they are due.
    await wait(100);
    expect(stored(11)).toBe('first\nsecond');
  });

  // The blank typed in the middle makes "pu mp", and as the text before the caret ends with a
  // blank, keepCase turns the whole to "PU MP". The x then lands at 3 as typed, which gives "PU
  // xMP" with the caret at 4. Its own case changes when the field is left.
  test('the case changes at the end of a word, and the caret stays where it was', async () => {
    open([[[text(10, { casing: 'upper' })]]]);
    const field = input(10);
    await userEvent.type(field, 'pump');
    await expect.poll(() => stored(10)).toBe('PUMP');
    expect(field.value).toBe('pump');
    await userEvent.keyboard('{ArrowLeft}{ArrowLeft} x');
    expect([field.value, field.selectionStart]).toEqual(['PU xMP', 4]);
    field.blur();
    await expect.poll(() => field.value).toBe('PU XMP');
  });

  // Each is typed in two pieces, with a pause between them.
  describe.each([
    ['Number(value).toFixed(2)', {}, '12.5', '00', '12.50'],
    ['Number(value).toFixed(2)', { choiceType: 'number' }, '0', '.75', '0.75'],
    ['(Number(value) * 1.1).toFixed(2)', { choiceType: 'currency' }, '1', '00', '110.00'],
    ['"$" + Number(value).toFixed(2)', {}, '1', '000', '$1000.00'],
    ['value + " m"', { multiline: 1 }, '5', '0', '50 m'],
    ['"(" + value + ")"', { casing: 'upper' }, 'left ', 'valve', '(LEFT VALVE)'],
    ['value.trim()', {}, 'Left ', 'valve', 'Left valve'],
    ['value.padStart(4, "0")', {}, '4', '2', '0042'],
    [
      String.raw`value.replace(/\D/g, '').replace(/(\d{4})(?=\d)/g, '$1 ')`,
      {},
      '04123',
      '456',
      '0412 3456',
    ],
  ] as const)('the format %s %o', (format, settings, first, then, whole) => {
    const stringFormat = { stringFormat: format };
    const elements = [text(10, { ...settings, stringFormat }), text(11)];
    const shown = (): unknown[] => [stored(10), input(10).value];
    // Running the pending work at once stands for a pause in typing, without the test having to
    // wait for timers.
    const pause = flushPending;
    // Clicking another field takes the focus away first. What leaving has put off is then run, so
    // the checks that follow see the field at rest.
    async function leave(): Promise<void> {
      await userEvent.click(input(11));
      pause();
    }
    // The pause in the middle has the first piece stored while the second is still to come. A
    // result written back into the field at that point would mix with the second piece.
    async function typeIt(): Promise<void> {
      await userEvent.keyboard(first);
      pause();
      await userEvent.keyboard(then);
      pause();
    }

    test('is applied to the whole of what was typed', async () => {
      open([[elements]]);
      // Nobody has typed here. setData returns early when the field still holds the value noted in
      // drawn, so an empty answer stays empty.
      openForm.objects.formText.setData(input(10)); // as each new form does
      expect(shown()).toEqual(['', '']);
      await userEvent.click(input(10));
      await typeIt();
      // Lower case on both sides, because the case of the field changes at the end of a word only:
      // "left " becomes "LEFT " and the rest follows as "valve", so the field reads "LEFT valve"
      // until it is left.
      expect(shown().map((one) => String(one).toLowerCase())).toEqual([
        whole.toLowerCase(),
        (first + then).toLowerCase(),
      ]);
      await leave();
      expect(shown()).toEqual([whole, whole]);
    });

    test.each(['soon', 'on another day'])('is left alone %s by whoever looks', async (when) => {
      open([[elements]]);
      await userEvent.click(input(10));
      await typeIt();
      await leave();
      // The round trip through JSON keeps what a saved form could keep. Whatever is remembered per
      // input element or by object identity is gone, so the typed text has to come from the answer
      // itself.
      if (when !== 'soon') open([[elements]], JSON.parse(JSON.stringify(openForm.storeData)));
      const before = JSON.stringify(openForm.storeData);
      await userEvent.click(input(11));
      // Going back with Shift+Tab and pressing an arrow is a visit without a change. The field
      // shows the typed text meanwhile, and leaving it must give back the very same stored data,
      // compared as JSON.
      await userEvent.tab({ shift: true });
      await userEvent.keyboard('{ArrowRight}');
      pause();
      expect(input(10).value.toLowerCase()).toBe((first + then).toLowerCase());
      await leave();
      expect([JSON.stringify(openForm.storeData), input(10).value]).toEqual([before, whole]);

      await userEvent.fill(input(10), '');
      await typeIt();
      // A character that is typed and deleted again leaves the text as it was, though the field
      // has seen changes, so the result must be the same as without it.
      await userEvent.keyboard('7{Backspace}');
      await leave();
      expect(shown()).toEqual([whole, whole]);
      await userEvent.tab({ shift: true });
      // Emptying a field must empty the answer too, with nothing left over from the earlier text.
      await userEvent.keyboard('{ControlOrMeta>}a{/ControlOrMeta}{Backspace}');
      await leave();
      expect(shown()).toEqual(['', '']);
    });
  });

  // These answers carry no typed text of their own, as one from elsewhere might not. With value +
  // " m", the answer "7 m" has to lead back to "7", so that leaving the field can't make "7 m m".
  // The stored text stays untouched, "\r\n" included, while a textarea reports its line breaks as
  // "\n".
  test.each([
    ['value + " m"', '7 m', '7'],
    ['"$" + value + " AUD"', '$50 AUD', '50'],
    ['Number(value).toFixed(2)', '0.00', '0.00'],
    ['value.trim()', 'Left\r\nvalve', 'Left\nvalve'],
  ])('the format %s is found in an answer that comes with it', async (...given) => {
    const [stringFormat, made, typed] = given;
    open([[[text(10, { stringFormat, multiline: 1 })]]], {
      10: { 0: answer(10, { text: made }) },
    });
    await userEvent.click(input(10));
    flushPending();
    expect([stored(10), input(10).value]).toEqual([made, typed]);
  });

  // Field 11 has the same format as its source and must end at "2000 m", not "2000 m m". Field 12
  // has no format and takes the finished text. Field 13 makes 2000 * 1000 of it, stored as
  // "2000000".
  test('a copy has the same text, and a format of its own makes another of that', async () => {
    const format = (stringFormat: string, copyFrom?: number): Settings => ({
      stringFormat,
      copyFrom,
    });
    open([
      [
        [
          text(10, format('value + " m"', 11)),
          text(11, format('value + " m"', 10)),
          text(12, { copyFrom: 10 }),
          text(13, format('parseFloat(value) * 1000', 10)),
        ],
      ],
    ]);
    await userEvent.type(input(10), '2000');
    await userEvent.click(input(11)); // before the text is there
    flushPending();
    expect([10, 11, 12, 13].map((id) => stored(id))).toEqual([
      '2000 m',
      '2000 m',
      '2000 m',
      '2000000',
    ]);
  });

  // Typing 50 in field 10 stores "50 m", and field 11 adds its own unit to that, giving "50 m
  // kPa". The copy back must stop there: field 10 would otherwise grow with each round and change
  // under the hands of whoever types.
  test('two fields that copy each other have a format each, and leave whoever types in peace', async () => {
    open([
      [
        [
          text(10, { stringFormat: 'value + " m"', copyFrom: 11 }),
          text(11, { stringFormat: 'value + " kPa"', copyFrom: 10 }),
          text(12, { copyFrom: 13 }),
          text(13, { stringFormat: 'value + " m"', copyFrom: 12 }),
        ],
      ],
    ]);
    for (const id of [10, 12]) {
      await userEvent.click(input(id));
      for (const digit of ['5', '0']) {
        await userEvent.keyboard(digit);
        // Storing after each digit lets the copies run while the field is in use, which is when a
        // copy coming back could overwrite it.
        flushPending();
      }
      expect(input(id).value).toBe('50');
    }
    expect([10, 11, 12, 13].map((id) => stored(id))).toEqual(['50 m', '50 m kPa', '50', '50 m']);
  });

  test('a rule, a link and a number that is none find the format as well', async () => {
    const show = vi.spyOn(window, 'open').mockReturnValue(null);
    const stringFormat = 'value + "0"';
    open([[[text(10, { stringFormat, parseText: '1', choiceType: 'number' }), text(11)]]]);
    // A value set from outside goes through the format too: "6" is stored and shown as "60".
    openForm.objects.formObject.setValue(10, 0, '6');
    flushPending();
    expect([stored(10), input(10).value]).toEqual(['60', '60']);
    await userEvent.click(input(10));
    // A click() from code moves no focus, so field 10 is still in hand and the insert below goes
    // into it. The link must open the answer "60", not the typed text.
    find(document.body, '.formText-button-open').click();
    flushPending();
    expect(show.mock.lastCall?.[0]).toBe('60');
    document.execCommand('insertText', false, '-3');
    input(11).focus();
    flushPending();
    expect([stored(10), input(10).value]).toEqual(['60', '60']);
  });

  // A date or time input holds its value in one fixed form, such as 2027-03-12, and refuses
  // "12/03/2027". The field must therefore show the picked value while the answer holds the
  // formatted one.
  test.each([
    ['date', 'value.split("-").reverse().join("/")', '2027-03-12', '12/03/2027'],
    ['date', '"Due " + value.split("-").reverse().join("/")', '2027-03-05', 'Due 05/03/2027'],
    ['time', 'value + " h"', '14:30', '14:30 h'],
  ])('a formatted %s stays as it was picked, also in older answers', async (...given) => {
    const [choiceType, stringFormat, picked, made] = given;
    const field = text(10, { choiceType, stringFormat });
    open([[[field, text(11)]]]);
    input(10).value = picked;
    openForm.objects.formText.setData(input(10));
    // The list is built before the loop opens a new form. The first round uses the answer just
    // stored, the second one with the formatted text alone, from which the picked value must be
    // found: "12/03/2027" is 12 March, not 3 December.
    for (const answers of [openForm.storeData, { 10: { 0: answer(10, { text: made }) } }]) {
      open([[[field, text(11)]]], answers);
      expect(stored(10)).toBe(made);
      await userEvent.click(input(10));
      // Tab steps through the parts of a date or time input before it leaves it, hence several of
      // them.
      await userEvent.keyboard('{Tab}{Tab}{Tab}{Tab}');
      flushPending();
      expect([stored(10), input(10).value]).toEqual([made, picked]);
    }
  });

  // A single comma can be a decimal sign or a thousands sign. In "en", "1,250" counts as 1250 but
  // "0,125" as 0.125, as no group of thousands begins with a lone 0. In "de" the same "1,250"
  // counts as 1.25. The calculation must get that number without the unit.
  test.each([
    ['en', 'number', '12,5', '12.5 m', 12.5],
    ['en', 'number', '0,125', '0.125 m', 0.125],
    ['en', 'number', '1,250', '1,250 m', 1250],
    ['de', 'number', '1,250', '1.250 m', 1.25],
    ['de', 'currency', '12,5', '12.5 m', 12.5],
  ])('on a phone in "%s" a formatted %s takes %s for a number', async (...given) => {
    const [language, choiceType, typed, made, counted] = given;
    vi.spyOn(navigator, 'language', 'get').mockReturnValue(language);
    const stringFormat = 'value + " m"';
    const total = { ...text(12, { calculation: '[e10]' }), objecttype: 'formCalculate' };
    open([[[text(10, { choiceType, stringFormat }), text(11), total]]], {
      10: { 0: answer(10, { text: '7 m' }) },
    });
    await userEvent.click(input(10));
    // Selecting first makes the insert replace the old text instead of joining it.
    input(10).select();
    document.execCommand('insertText', false, typed); // phones name no keys
    await userEvent.click(input(11));
    flushPending();
    expect([stored(10), input(10).value, stored(12)]).toEqual([made, made, counted]);
  });

  // With the format, the typed 25 gives 25 / 2 = 12.5, written as "12,5". Opening the form and
  // running setData must neither read that text as a new entry nor turn its comma into a point.
  test.each(['(Number(value) / 2).toFixed(1).replace(".", ",")', undefined])(
    'a decimal comma that somebody else has written stays in a new form with the format %s',
    (stringFormat) => {
      open([[[text(10, { choiceType: 'number', stringFormat })]]], {
        10: { 0: answer(10, { text: '12,5', typed: stringFormat && '25' }) },
      });
      openForm.objects.formText.setData(input(10));
      expect([stored(10), input(10).value]).toEqual(['12,5', '12,5']);
    },
  );

  // A keypress comes before its letter is in the field, so the fifth still finds one place left
  // and passes. The sixth finds 5 - 5 = 0 and is refused. Backspace makes room again, and the
  // message goes.
  test('the text ends at its greatest length, and says so', async () => {
    open([[[text(10, { maxLength: 5 })]]]);
    const message = document.getElementById('formText_10_0_count');
    await userEvent.type(input(10), 'valve');
    expect(message?.textContent).toBe('Max text length of 5 reached.');
    await userEvent.keyboard('s');
    expect(input(10).value).toBe('valve');
    await userEvent.keyboard('{Backspace}');
    expect(message?.textContent).toBe('');
  });

  test('a number takes no letters and signs', async () => {
    open([[[text(10, { choiceType: 'currency' }), text(11)]]]);
    // fitsNumber lets through "-", "." and the digits, but not "e" (101) or "+" (43), so "-12.5"
    // is what remains.
    await userEvent.type(input(10), '-1e2+.5');
    expect(input(10).value).toBe('-12.5');
    await expect.poll(() => stored(10)).toBe('-12.5');
    await userEvent.keyboard('{ControlOrMeta>}a{/ControlOrMeta}7{Tab}');
    expect([input(10).value, document.activeElement]).toEqual(['7', input(11)]);
  });

  // Inserted text comes without key events, so it can't be refused key by key. "2-3" arrives as
  // "2" and then "-3", so "2" may be stored already. Both the field and the answer must still
  // return to what was there before, not to "2". Numbers with an exponent are accepted and written
  // out: "1.5E3" becomes "1500".
  test.each([
    ['2-3', '', '', 'That isn’t a number.'],
    ['2-3', '7', '7', 'That isn’t a number. The answer is still 7.'],
    ['3e-7', '', '0.0000003', undefined],
    ['1.5E3', '7', '1500', undefined],
  ])('a number field into which "%s" is put after "%s" shows "%s"', async (put, ...expected) => {
    const [before, after, told] = expected;
    open([[[text(10, { choiceType: 'number' }), text(11)]]], {
      10: { 0: answer(10, { text: before }) },
    });
    const field = input(10);
    field.focus();
    field.select();
    // Who types slowly has the beginning stored.
    for (const part of [put.slice(0, 1), put.slice(1)]) {
      document.execCommand('insertText', false, part);
      flushPending();
    }
    input(11).focus();
    flushPending();
    // A number input reports '' as its value both when it is empty and when its text is no number.
    // Only validity shows that the unreadable text is really gone.
    expect([field.value, field.validity.valid, stored(10)]).toEqual([after, true, after]);
    expect(document.querySelector('.error')?.textContent).toBe(told);

    field.focus();
    document.execCommand('insertText', false, '8');
    // The message belongs to the last attempt, so it goes as soon as somebody types again.
    expect(document.querySelector('.error')).toBeNull();
  });

  // The search follows the typing, but the text is stored only once the field is left or the
  // pending work is run. A half-typed search is no answer yet.
  test('a lookup field searches, and stores its text when it is left', async () => {
    const search = vi.fn();
    const firstResult = vi.fn();
    const lookup = { search, firstResult } as Partial<Searchable> as Searchable;
    vi.spyOn(Searchable, 'factory').mockReturnValue(lookup);
    open([
      [
        [
          text(10, { lookupTable: 'Materials' }),
          text(11, { lookupTable: undefined, multiline: 1 }),
        ],
      ],
    ]);
    await userEvent.type(input(10), 'valve');
    await expect.poll(() => search.mock.calls).toEqual([['valve']]);
    expect(stored(10)).toBe('');
    await userEvent.type(input(10), ' 25');
    flushPending(); // as a save does
    expect(stored(10)).toBe('valve 25');
    // The hash and the entry in the event's detail are handed to firstResult, behind the text that
    // the field holds.
    input(10).dispatchEvent(
      new CustomEvent('lookuptrigger', { bubbles: true, detail: { hash: 7, entry: { id: 3 } } }),
    );
    expect(firstResult).toHaveBeenCalledWith('valve 25', 7, { id: 3 });
    await userEvent.type(input(11), 'notes');
    await expect.poll(() => [stored(10), stored(11)]).toEqual(['valve 25', 'notes']);
    // One search for "valve" and one for "valve 25". Typing in field 11, which has no lookup
    // table, adds none.
    expect(search).toHaveBeenCalledTimes(2);
  });
});

// The order matters as well as the content. Rules get the text as typed, "a1", while the payment
// gets the answer in its final case, "A1". The ids and indexes are strings, since they are read
// from the input.
test('a new text is told to calculations, rules, payments and labels', async () => {
  const payment = { ...text(12, { amountFrom: 10 }), objecttype: 'formPayment' };
  open([[[text(10, { casing: 'upper' }), payment]]]);
  const price = find<HTMLInputElement>(document.body, '#form_Payment_price_12_0');
  const told: unknown[] = [];
  vi.spyOn(openForm.objects.formCalculate, 'handle').mockImplementation(
    (...given) => void told.push(['calculate', ...given]),
  );
  openForm.eventV1 = { warmup() {}, handleEvent: (...given) => told.push(['rules', ...given]) };
  price.addEventListener('change', () => told.push(['price', price.value]));
  openForm.labelEmitter = { emit: (...given) => told.push(['labels', ...given]) };
  // Setting the value from code fires no events, so the call below is the one thing that stores
  // it, and the list can be checked without waiting.
  input(10).value = 'a1';
  openForm.objects.formText.setData(input(10));
  expect(told).toEqual([
    ['calculate', '10', '0'],
    ['rules', 'a1', '10', '0'],
    ['price', 'A1'],
    ['labels', '10', '0'],
  ]);
});

describe('a copy', () => {
  // An undefined passed on here replaces the 0 that open() gives, because a spread copies keys
  // whose value is undefined. The cases below count such a section as repeated, and one with 1 as
  // plain.
  const section = (repeatable: unknown) => ({ repeatable }) as Settings;
  const rows = (id: number, ...children: FormElement[]): FormElement => ({
    id,
    name: `e${id}`,
    objecttype: 'formRow',
    content: { visible: 1 },
    children,
  });
  const three = (id: number) => ({
    0: answer(id, { text: '' }),
    1: answer(id, { text: '' }, 1),
    2: answer(id, { text: '' }, 2),
  });
  // The keys of a table's entries are the instance around it and the row, so instance 1 has the
  // rows "1_1" and "1_2". Fields in the rows are stored under the same keys.
  const entries = (id: number, index: number) => ({
    [index]: answer(id, { entries: { [`${index}_1`]: 1, [`${index}_2`]: 1 } }, index),
  });
  const inRows = (id: number) =>
    Object.fromEntries(
      ['0_1', '0_2', '1_1', '1_2'].map((index) => [index, answer(id, { text: '' }, index)]),
    );
  const copy = (id: number) => text(id, { copyFrom: 10 });

  // Each case gives the sections, the answers, the index of the changed source, and the texts
  // expected in field 20. An index such as "1_2" meets a row on the same key if both are in one
  // table, and instance 1 if the copy stands outside it.
  it.each<
    [string, [FormElement[], Settings?][], AnswerData, string | number, Record<string, string>]
  >([
    [
      'in a plain section tells every instance',
      [[[text(10)]], [[copy(20)], section(1)]],
      { 20: three(20) },
      0,
      { 0: 'new', 1: 'new', 2: 'new' },
    ],
    [
      'in a repeated section tells its own instance',
      [[[text(10), copy(20)], section(undefined)]],
      { 10: three(10), 20: three(20) },
      1,
      { 0: '', 1: 'new', 2: '' },
    ],
    [
      'in a repeated section tells the rows of its own instance',
      [[[text(10), rows(15, copy(20))], section(1)]],
      { 10: three(10), 15: { ...entries(15, 0), ...entries(15, 1) }, 20: inRows(20) },
      1,
      { '0_1': '', '0_2': '', '1_1': 'new', '1_2': 'new' },
    ],
    [
      'in a row tells its own row',
      [[[rows(15, text(10), copy(20))]]],
      { 15: entries(15, 0), 10: inRows(10), 20: inRows(20) },
      '0_2',
      { '0_1': '', '0_2': 'new', '1_1': '', '1_2': '' },
    ],
    [
      'in a row tells no other table',
      [[[rows(15, text(10)), rows(16, copy(20))]]],
      { 15: entries(15, 0), 16: entries(16, 0), 10: inRows(10), 20: inRows(20) },
      '0_2',
      { '0_1': '', '0_2': '', '1_1': '', '1_2': '' },
    ],
    [
      'in a row tells the instance around it',
      [[[rows(15, text(10)), copy(20)], section(1)]],
      { 15: { ...entries(15, 0), ...entries(15, 1) }, 10: inRows(10), 20: three(20) },
      '1_2',
      { 0: '', 1: 'new', 2: '' },
    ],
  ])('%s', (_name, sections, answers, index, texts) => {
    open(sections, answers);
    // With the page emptied, the copies can be reached through the stored answers alone, as for
    // fields that aren't drawn.
    document.body.innerHTML = '';
    const source = openForm.storeData[10]?.[index];
    // Written straight into the record, so that nothing has been copied before copyToEvent is
    // called.
    if (source) source.value = { text: 'new' };
    openForm.objects.formText.copyToEvent(10, index);
    const copies = Object.entries(openForm.storeData[20] ?? {});
    expect(Object.fromEntries(copies.map(([at]) => [at, stored(20, at)]))).toEqual(texts);
  });

  test('that is copied back comes to rest', async () => {
    open([[[text(10, { copyFrom: 11 }), text(11, { copyFrom: 10 })]]]);
    await userEvent.type(input(10), 'Pump');
    await userEvent.tab();
    await expect
      .poll(() => [stored(10), stored(11), input(11).value])
      .toEqual(['Pump', 'Pump', 'Pump']);
    // The listener is added once both fields agree. Two copies that kept answering each other
    // would go on firing change events and be caught here.
    const changes = vi.fn();
    document.body.addEventListener('change', changes);
    await settled();
    expect(changes).not.toHaveBeenCalled();
  });
});

// Moments are given as functions so that they are worked out when the test runs, not when the
// table is built. The name "user_toString" must find nothing, although a plain object inherits a
// toString.
it.each<[string, Settings, string | (() => string)]>([
  ['an empty text', {}, ''],
  ['today', { choiceType: 'date', autoDefault: 'true' }, () => date('d M Y')],
  ['now', { choiceType: 'time', autoDefault: true }, () => date('h:i a')],
  ['no moment that is switched off', { choiceType: 'date', autoDefault: '0' }, ''],
  ['a variable of the worker', { userVariable: 'user_trade' }, 'Plumber'],
  ['a variable of the company', { userVariable: 'company_motto' }, 'Safe <first>'],
  ['no variable that there is not', { userVariable: 'user_toString' }, ''],
  ['another answer, whatever it held', { copyFrom: 10, userVariable: 'user_trade' }, 'kept'],
])('begins with %s', (_name, settings, first) => {
  myNS.session.userVars = { trade: 'Plumber' };
  myNS.session.companyVars = { motto: 'Safe <first>' };
  open([[[text(10), text(11, settings)]]], { 10: { 0: answer(10, { text: 'kept' }) } });
  expect(stored(11)).toBe(typeof first === 'string' ? first : first());
});

// 180 days of 86,400 seconds after 5 January are 4 July by the calendar. Where the clocks have
// gone back from +11:00 to +10:00 since, that moment is 23:00 on 3 July, and the day must still
// come out as the 4th.
it.each<[string, Settings, unknown, string, string]>([
  ['a text', { casing: 'upper' }, 'Pump', 'PUMP', 'Pump'],
  ['nothing', {}, null, '', ''],
  ['what a number input refuses', { choiceType: 'number' }, '$1,200', '$1,200', '$1,200'],
  [
    'a day in unix seconds',
    { choiceType: 'date' },
    Date.UTC(2024, 2, 5, 12) / 1000,
    '05 Mar 2024',
    '2024-03-05',
  ],
  [
    'a day that was counted from one before the clocks went back',
    { choiceType: 'date' },
    Date.parse('2027-01-05T00:00:00+11:00') / 1000 + 180 * 86_400,
    '04 Jul 2027',
    '2027-07-04',
  ],
  ['a time', { choiceType: 'time' }, '09:05 pm', '09:05 pm', '21:05'],
])('takes %s from elsewhere, and shows it again', async (_name, settings, value, text11, shown) => {
  open([[[text(11, settings)]]]);
  openForm.setValue(11, 0, value);
  await expect.poll(() => stored(11)).toBe(text11);
  expect(input(11).value).toBe(shown);
  open([[[text(11, settings)]]], openForm.storeData);
  expect([stored(11), input(11).value.toLowerCase()]).toEqual([
    text11,
    (settings.casing ? text11 : shown).toLowerCase(),
  ]);
});

describe('a place', () => {
  const found = { lat: -33.8, lng: 151.2 };

  // Both requests are held open until the test settles them, which makes the states in between
  // visible. A promise runs its executor at once, so both resolvers are in place before the click
  // and before they are returned.
  function fetchPlace(): { arrive(): void; name(place: string): void } {
    let arrive = (_point: typeof found): void => {};
    let name = (_place: string): void => {};
    vi.spyOn(geo.getCoords, 'promise').mockReturnValue(
      new Promise((resolve) => {
        arrive = resolve;
      }),
    );
    vi.spyOn(geo.resolveCoordsToAddress, 'promise').mockReturnValue(
      new Promise((resolve) => {
        name = resolve;
      }),
    );
    document.querySelector<HTMLElement>('.formText-location')?.click();
    return { arrive: () => arrive(found), name };
  }

  test('is its position first, then its name', async () => {
    open([[[text(10, { choiceType: 'location' })]]]);
    const place = fetchPlace();
    place.arrive();
    // The position is stored without waiting for the name, so the text is still empty and the
    // spinner still turns.
    await expect.poll(() => openForm.getValue(10, 0)).toEqual({ text: '', ...found });
    expect(document.querySelector('.formText-details')?.textContent).toBe('Lat: -33.8 Lng: 151.2');
    expect(document.querySelector('.spinner')).not.toBeNull();
    place.name('8 Wharf Road');
    await expect.poll(() => openForm.getValue(10, 0)).toEqual({ text: '8 Wharf Road', ...found });
    expect(document.querySelector('.spinner')).toBeNull();
  });

  test('that arrives late stays out of the form that has been opened since', async () => {
    open([[[text(10, { choiceType: 'location' })]]]);
    const place = fetchPlace();
    // The second form has the same field under the same id, so the id alone can't tell that the
    // position was asked for by the first.
    open([[[text(10, { choiceType: 'location' })]]]);
    place.arrive();
    await wait(0);
    expect(openForm.getValue(10, 0)).toEqual({ text: '' });
  });
});

// An address that has "%20" in it already isn't encoded twice, while "ü" becomes "%C3%BC". Where
// no address is expected, window.open must not have been called, so lastCall is undefined.
it.each([
  ['a b', 'a%20b'],
  ['https://example.com/a%20b?c=d&e=ü', 'https://example.com/a%20b?c=d&e=%C3%BC'],
  ['', undefined],
  ['javascript:alert(1)', undefined],
  ['data:text/html,x', undefined],
])('OPEN shows "%s" at %s', async (typed, address) => {
  const opened = vi.spyOn(window, 'open').mockReturnValue(null);
  open([[[text(10, { parseText: '1' })]]]);
  input(10).value = typed;
  document.querySelector<HTMLElement>('.formText-button-open')?.click();
  await settled();
  expect(opened.mock.lastCall).toEqual(address && [address, '_blank', 'location=no']);
});

it.each([
  ['date', '2024-03-05', '5th Mar 2024'],
  ['time', '21:05', '09:05 pm'],
] as const)('on a phone a %s comes from the picker', async (kind, picked, written) => {
  const element = text(10, { choiceType: kind });
  open([[[element]]]);
  const drawn = document.getElementById('formObject_10_0') as HTMLElement;
  // Replacing outerHTML takes the old element off the page, so the input has to be looked up again
  // afterwards.
  drawn.outerHTML = getTemplate(`formObject_formText_${kind}_android`)(element);
  pick(input(10), picked);
  await expect.poll(() => stored(10)).toBe(written);
});

test('an answer reads back as it was typed', () => {
  // Quotes, "&" and tags have to come through the drawing as plain text. A single-line input drops
  // the line break, hence the trim() below. A textarea has to keep it, though HTML parsing
  // swallows a line break that stands right after its opening tag.
  const typed = `\n"A" & <b>'c'</b>`;
  const kinds = [text(10), text(11, { multiline: '1' })];
  open([[kinds]], {
    10: { 0: answer(10, { text: typed }) },
    11: { 0: answer(11, { text: typed }) },
  });
  expect([input(10).value, input(11).value]).toEqual([typed.trim(), typed]);
});
