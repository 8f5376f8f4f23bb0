/*
 * Shows forms with choice fields on a real page and works them as people do, by tapping, picking
 * and typing. The builders turn a few options into an element definition; the readers then look up
 * the stored answer, the hidden state or the offered options by element and instance. Most tests
 * compare the answer with the page, since both have to tell the same. Effects of a tap arrive
 * later, so they are polled or read after `settled()`, while direct calls such as `addOther` are
 * checked at once.
 */
import { beforeEach, describe, expect, it, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { list as listData } from '../../../api/db/form/list-data';
import { myNS } from '../../../namespace';
import { openPopups } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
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
import { openForm } from '../../open-form';
import type { FormElement } from '../../types';

freshDevice();
// The zones that the last test saves carry the same company number.
myNS.session.companyID = 4120;

type Rules = Record<string, object>;
/**
 * Keys count from 1 in the order given: 'Electricity' and ['Gas', rules] become { 1: { item:
 * 'Electricity' }, 2: { item: 'Gas', event: rules } }. The tests rely on these keys when they
 * compare answers. The settings come last, so they can replace `allowOther` or the options
 * themselves.
 */
const choice = (
  choiceType: string,
  options: (string | [string, Rules])[],
  settings: object = {},
): FormElement => {
  const value = options.map((option, index) => {
    const [item, event] = typeof option === 'string' ? [option] : option;
    // Spreading undefined adds nothing, so an option without rules has no `event` key at all.
    return [index + 1, { item, ...(event && { event }) }];
  });
  return element('formMultiple', {
    choiceType,
    value: Object.fromEntries(value),
    allowOther: '0',
    ...settings,
  });
};

const stored = ({ id }: FormElement, index: string | number = 0): unknown =>
  openForm.storeData[id]?.[index]?.value;
/**
 * An element that has no container on the page counts as hidden too.
 */
const isHidden = ({ id }: FormElement, index: string | number = 0): boolean =>
  document.getElementById(`formObject_${id}_${index}`)?.classList.contains('object-hidden') ?? true;
/**
 * Only a dropdown is found this way: the inputs of single options have their key at the end of
 * their id.
 */
const list = ({ id }: FormElement, index: string | number = 0): HTMLSelectElement =>
  document.getElementById(`formMultiple_${id}_${index}`) as HTMLSelectElement;
const within = ({ id }: FormElement, index: string | number = 0) =>
  page.elementLocator(document.getElementById(`formObject_${id}_${index}`) as HTMLElement);
/**
 * Reads lists and drawn options alike, in page order, so options added later come after those
 * drawn with the form.
 */
const optionsOf = (field: FormElement, index: string | number = 0): string[] => {
  const container = document.getElementById(`formObject_${field.id}_${index}`);
  return [...(container?.querySelectorAll('option, .item-inner') ?? [])].map(
    ({ textContent }) => textContent ?? '',
  );
};

// Spies on the console and the dialogs would otherwise last into the next test.
beforeEach(() => {
  vi.restoreAllMocks();
});

describe('the rules of options', () => {
  test('end before those of the next option begin', async () => {
    const meter = text('Meter', { visible: 0 });
    const flue = text('Flue');
    const fuel = choice('dropdown', [
      'Electricity',
      ['Gas', { [meter.id]: { visible: 'true', required: 1, set_value: 'G-' } }],
      ['Wood', { [flue.id]: { visible: 'false' }, [meter.id]: { set_value: 'none' } }],
    ]);
    await showForm([section([fuel, meter, flue])]);
    // In order: is the meter hidden, is it required, what is its text, is the flue hidden.
    const state = () => [
      isHidden(meter),
      openForm.storeData[meter.id]?.[0]?.required,
      (stored(meter) as { text: string }).text,
      isHidden(flue),
    ];
    await userEvent.selectOptions(list(fuel), 'Gas');
    await expect.poll(state).toEqual([false, true, 'G-', false]);
    // Wood says nothing of whether the meter shows or is required, so both fall back to what they
    // were before Gas. Only the text changes to Wood's own 'none'.
    await userEvent.selectOptions(list(fuel), 'Wood');
    await expect.poll(state).toEqual([true, false, 'none', true]);
    // Electricity has no rules, so this shows the plain undoing: the text that a rule had set is
    // emptied and the flue is back.
    await userEvent.selectOptions(list(fuel), 'Electricity');
    await expect.poll(state).toEqual([true, false, '', false]);
    expect(stored(fuel)).toEqual({ 1: 'Electricity', other: {} });
  });

  test('of a ticked box stay while another box is ticked and cleared', async () => {
    const [first, second] = [text('First', { visible: 0 }), text('Second', { visible: 0 })];
    const boxes = choice('checkbox', [
      ['Casing', { [first.id]: { visible: 1 } }],
      ['Pipes', { [second.id]: { visible: 1 } }],
    ]);
    await showForm([section([boxes, first, second])]);
    const state = () => [isHidden(first), isHidden(second), stored(boxes)];
    await within(boxes).getByText('Casing').click();
    await within(boxes).getByText('Pipes').click();
    await expect.poll(state).toEqual([false, false, { 1: 'Casing', 2: 'Pipes', other: {} }]);
    // Clearing Pipes may undo its own rules only: the second text hides again while the first
    // stays, as Casing is still ticked.
    await within(boxes).getByText('Pipes').click();
    await expect.poll(state).toEqual([false, true, { 1: 'Casing', other: {} }]);
  });

  test('reach their own instance inside what repeats, and all instances from outside', async () => {
    const target = text('Target');
    const inside = choice('radio', ['On', ['Off', { [target.id]: { visible: 0, required: 1 } }]]);
    const outside = choice('radio', ['On', ['Off', { [target.id]: { visible: 0, required: 1 } }]]);
    const repeated = section([inside, target], { repeatable: 1, repeatButtonName: 'Add' });
    await showForm(
      [section([outside]), repeated],
      answersTo(repeated, { 0: {}, 1: {} }),
      answersTo(inside, { 0: { other: {} }, 1: { other: {} } }),
      answersTo(target, { 0: { text: '' }, 1: { text: '' } }),
    );
    const state = () =>
      [0, 1].map((at) => [isHidden(target, at), openForm.storeData[target.id]?.[at]?.required]);
    // Marks the accordion bodies as visible by hand, so that options in both instances can be
    // tapped.
    for (const body of document.querySelectorAll('.qv-accordion-item-content')) {
      body.classList.add('qv-accordion-visible');
    }
    // Only instance 1 changes. Instance 0 has not even had `required` set, hence undefined and not
    // false.
    await within(inside, 1).getByText('Off').click();
    await expect.poll(state).toEqual([
      [false, undefined],
      [true, true],
    ]);
    // The outer choice has no instance in common with the target, so its rule goes to both.
    await within(outside).getByText('Off').click();
    await expect.poll(state).toEqual([
      [true, true],
      [true, true],
    ]);
  });

  test('that go in a circle come to an end', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const [one, other] = [choice('dropdown', []), choice('dropdown', [])];
    const turn = (to: FormElement, item: string, next: string) => ({
      item,
      event: { [to.id]: { set_value: next } },
    });
    // The options are filled in afterwards because each choice needs the other's id. Picking B in
    // the first sets the second to A, which sets the first to A, which sets the second to B, which
    // sets the first to B again, and so on round.
    one.content.value = { 1: turn(other, 'A', 'B'), 2: turn(other, 'B', 'A') };
    other.content.value = { 1: turn(one, 'A', 'A'), 2: turn(one, 'B', 'B') };
    await showForm([section([one, other])]);
    await userEvent.selectOptions(list(one), 'B');
    const changes = vi.fn();
    // Passes only once a whole `settled()` goes by without a single change event.
    await expect
      .poll(async () => {
        // Adding the same listener again on a later poll has no effect, so a change is still
        // counted once.
        document.addEventListener('change', changes);
        changes.mockClear();
        await settled();
        return changes.mock.calls.length;
      })
      .toBe(0);
    // Where the circle stops is left open; what counts is that the answer and the list agree.
    expect(Object.values(stored(one) as object)).toContain(list(one).selectedOptions[0]?.text);
  });
});

describe('an added option', () => {
  const kinds = ['dropdown', 'checkbox', 'radio', 'button'];

  it.each(kinds)('of a %s is chosen, shown and offered again', async (choiceType) => {
    const field = choice(choiceType, ['Pipe', 'Valve'], { allowOther: 1 });
    await showForm([section([field])]);
    // Both ways of leaving, the button and Enter, take the focus from the box, and that is what
    // adds the text.
    const type = async (typed: string, leave: () => Promise<void>): Promise<void> => {
      await userEvent.type(within(field).getByPlaceholder('Enter in text'), typed);
      await leave();
      await settled();
    };
    // The space at the end is trimmed before the text is stored.
    await type('Glue ', () => within(field).getByText('ADD').click());
    expect(Object.values(stored(field) as object)).toContain('Glue');
    // Valve is already offered under key 2, so typing it chooses that option and adds no second
    // one.
    await type('Valve', () => userEvent.keyboard('{Enter}'));
    // Typed markup has to appear as the characters themselves, not as an element.
    await type('<b>', () => userEvent.keyboard('{Enter}'));
    expect(optionsOf(field)).toEqual(['Pipe', 'Valve', 'Glue', '<b>']);
    const { other, ...chosen } = stored(field) as Record<string, unknown>;
    // Ticked boxes add up, while the other kinds keep just the last choice. Valve comes before
    // Glue although it was typed later: number-like keys such as 2 come before `_1` in an object.
    expect(Object.values(chosen)).toEqual(
      choiceType === 'checkbox' ? ['Valve', 'Glue', '<b>'] : ['<b>'],
    );
    await type('Glue', () => userEvent.keyboard('{Enter}'));
    expect(optionsOf(field)).toHaveLength(4);
    expect(Object.values(stored(field) as object)).toContain('Glue');
  });

  test('has to have a text, even where an option has none', async () => {
    // The option without a text has key 1, so an empty box could be taken for it; the answer must
    // stay with Pipe at key 2.
    const field = choice('dropdown', ['', 'Pipe'], { allowOther: 1 });
    await showForm([section([field])]);
    await userEvent.selectOptions(list(field), 'Pipe');
    await within(field).getByPlaceholder('Enter in text').click();
    await within(field).getByText('ADD').click();
    await settled();
    expect(stored(field)).toEqual({ 2: 'Pipe', other: {} });
  });

  test('takes the first free number, and is only offered when told so', async () => {
    const field = choice('radio', ['Pipe']);
    await showForm(
      [section([field])],
      answersTo(field, { 0: { 1: 'Pipe', other: { _1: 'a', _3: 'c' } } }),
    );
    const { addOther, emptyOtherSlot, removeOther, clearOther } = openForm.objects.formMultiple;
    const instance = { id: field.id, repeatedCount: 0 };
    // `_1` and `_3` are taken, which leaves 2 as the first gap.
    expect(emptyOtherSlot(instance)).toBe(2);
    // 'b' fills `_2`, the empty text is passed over, Pipe is an option already, and 'd' skips the
    // taken `_3` for `_4`. With `true` nothing gets chosen, so Pipe remains the answer.
    addOther(instance, ['b', '', 'Pipe', 'd'], true);
    expect(stored(field)).toEqual({ 1: 'Pipe', other: { _1: 'a', _2: 'b', _3: 'c', _4: 'd' } });
    removeOther(document.getElementById(`formObject_${field.id}_0`), ['a', 'd']);
    // 'c' was drawn with the form and 'b' appended afterwards, so the page order differs from the
    // order of the keys.
    expect([stored(field), optionsOf(field)]).toEqual([
      { 1: 'Pipe', other: { _2: 'b', _3: 'c' } },
      ['Pipe', 'c', 'b'],
    ]);
    clearOther(field.id, 0);
    expect([stored(field), optionsOf(field)]).toEqual([{ 1: 'Pipe', other: {} }, ['Pipe']]);
  });
});

test('what is ticked goes on to the lists that are linked, in each row', async () => {
  const source = choice('checkbox', ['Foyer', 'Stairs']);
  const linked = choice('checkbox', [], { linkedList: source.id });
  const inRows = choice('dropdown', ['All'], { linkedList: source.id });
  const table = element('formRow', {}, { children: [inRows] });
  // The first row has All chosen and the second has no choice, to see that new options disturb
  // neither.
  await showForm(
    [section([source, linked, table])],
    answersTo(table, { 0: entries('0_1', '0_2') }),
    answersTo(inRows, { '0_1': { 1: 'All', other: {} }, '0_2': { other: {} } }),
  );
  const offered = () => [optionsOf(linked), optionsOf(inRows, '0_1'), optionsOf(inRows, '0_2')];
  await within(source).getByText('Stairs').click();
  await expect.poll(offered).toEqual([['Stairs'], ['All', 'Stairs'], ['All', 'Stairs']]);
  // The text stands in `other` alone: it is offered but not chosen.
  expect(stored(linked)).toEqual({ other: { _1: 'Stairs' } });
  // The second row must still show nothing; a browser may turn such a list to its first option
  // when its options change.
  expect([list(inRows, '0_1').value, list(inRows, '0_2').value]).toEqual(['1', '']);
  await within(linked).getByText('Stairs').click();
  await expect.poll(() => stored(linked)).toEqual({ _1: 'Stairs', other: { _1: 'Stairs' } });
  await within(source).getByText('Stairs').click();
  // Somebody has chosen it there.
  await expect.poll(offered).toEqual([['Stairs'], ['All'], ['All']]);
});

test('the chosen texts are copied, in the order of their keys', async () => {
  const copy = text('Copy');
  const source = choice('checkbox', ['B', 'A'], { copyTo: copy.id });
  await showForm([section([source, copy])]);
  // A is ticked first, yet the copy reads 'B A', because B has key 1 and A key 2.
  await within(source).getByText('A').click();
  await within(source).getByText('B').click();
  await expect.poll(() => stored(copy)).toEqual({ text: 'B A' });
  // Without the third argument the added text is chosen as well, and its key `_1` puts it after
  // the numbered ones.
  openForm.objects.formMultiple.addOther({ id: source.id, repeatedCount: 0 }, 'C');
  await expect.poll(() => stored(copy)).toEqual({ text: 'B A C' });
});

test('a choice from elsewhere leaves nothing else marked', async () => {
  const copy = text('Copy');
  const boxes = choice('checkbox', ['A', 'B'], { copyTo: copy.id });
  const buttons = choice('button', ['A', 'B']);
  const dropdown = choice('dropdown', ['A', 'B']);
  const fields = [boxes, buttons, dropdown];
  await showForm([section([...fields, copy])]);
  // `:checked` matches ticked inputs and the selected option of a list, so one query serves the
  // three kinds.
  const marked = ({ id }: FormElement) =>
    [...(document.getElementById(`formObject_${id}_0`)?.querySelectorAll(':checked') ?? [])].map(
      (control) => (control as HTMLInputElement).value,
    );
  // A is set first so that B has a mark to take away, even among checkboxes, where taps would
  // leave both ticked.
  for (const value of ['A', 'B']) {
    for (const { id } of fields) openForm.setValue(id, 0, value);
    await settled();
  }
  expect(fields.map(marked)).toEqual([['2'], ['2'], ['2']]);
  expect(stored(copy)).toEqual({ text: 'B' });
  for (const { id } of fields) openForm.setValue(id, 0, '');
  await settled();
  expect(fields.map(marked)).toEqual([[], [], []]);
  expect(fields.map((field) => stored(field))).toEqual([{}, {}, { other: {} }]);
  expect(stored(copy)).toEqual({ text: '' });
});

test('a zone comes from the place that was picked', async () => {
  const zone = choice('dropdown', [], { dataSource: '-1' });
  const place = element('formCRMLocation', { connectedZoneElement: String(zone.id) });
  // The place is left out of this first form, so the zone has nothing to take its choices from.
  await showForm([section([zone])]);
  const told = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  const box = within(zone).getByPlaceholder('Search.');
  await box.click();
  await expect.poll(() => told.mock.lastCall?.[0]).toContain('Could not find attached');

  await showForm([section([zone, place])]);
  await box.click();
  await expect.poll(() => told.mock.lastCall?.[0]).toBe('Please select a location.');
  // Neither refusal may leave a popup open.
  expect(openPopups()).toEqual([]);

  const answer = openForm.storeData[place.id]?.[0];
  if (answer) answer.value = { id: 21 };
  // Roof belongs to the place with 21 and Cellar to 22, so only Roof may be listed.
  const ofCompany = { companyID: 4120, listID: -1, id2: 0, deleted: 0 };
  await listData.update([
    { id: 5, value: 'Roof', id1: 21, ...ofCompany },
    { id: 6, value: 'Cellar', id1: 22, ...ofCompany },
  ]);
  // Each row has the stored key, the entry to tap and the text that follows. Clearing is stored as
  // a choice too, with the key 'clear' and the text '-', and has to replace Roof.
  for (const [id, zoneName, text] of [
    ['5', 'Roof', 'Roof'],
    ['clear', 'Clear', '-'],
  ] as const) {
    await box.click();
    await expect.element(page.getByText('All Zones')).toBeVisible();
    expect(page.getByText('Cellar').elements()).toEqual([]);
    await page.getByText(zoneName, { exact: true }).click();
    await expect.poll(() => stored(zone)).toEqual({ [id]: text, other: {} });
    expect(box.element()).toHaveProperty('value', text);
  }
});
