import type { ReactNode } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { showScreen } from '../testing/show-screen';
import { DataGridHelpers as cells } from './datagrid-helpers';
import { hostPage } from './host-page';
import { TaskHelpers } from './task-helpers';

test('values read as people write them, and what is no value shows nothing', () => {
  // Month 2 is March. The date is built in the device's zone, where timestamps are shown too, so
  // the expected day holds wherever the test runs.
  const seconds = new Date(2024, 2, 5, 12).getTime() / 1000;
  const options = [{ value: '7', label: 'Seven' }];
  const table: [unknown, unknown][] = [
    [cells.moneyRenderer({ value: '12.5' }), '$12.50'],
    [cells.moneyRenderer({ value: '1,200' }), ''],
    [cells.moneyRenderer({ value: -4 }), ''],
    [cells.booleanAsString({ value: 'true' }), 'No'],
    [cells.exportBoolean('1'), 'true'],
    [cells.phoneNumberRenderer({ value: '0255501190' }), '(02) 5550 1190'],
    [cells.phoneNumberRenderer({ value: 'ring the bell' }), 'ring the bell'],
    [cells.timestampToDateRenderer({ value: String(seconds) }), '05 Mar 2024'],
    [cells.timestampToDateRenderer({ value: '0' }), ''],
    [cells.exportTimestampAsDate(seconds), '05 Mar 2024'],
    [cells.dateRenderer({ value: 'soon' }), ''],
    [cells.exportDate('1970-06-01'), ''],
    [cells.exportDate('2024-03-05 14:30'), '05 Mar 2024 02:30pm'],
    [cells.exportDate('2024-03-05 14:30', false), '05 Mar 2024'],
    [cells.singleSelectRenderer({ value: 'SEVEN' }, [{ value: 'seven', label: 'Seven' }]), 'Seven'],
    [cells.singleSelectExporter(7, options), 'Seven'],
    [cells.singleSelectExporter(undefined, options), ''],
    [cells.userRenderer({ value: 7 }, options), 'Seven'],
    [cells.userRenderer({ value: 8 }, options), null],
    [cells.exportHtmlEntities('5&quot; pipe, 3" bend'), '5"" pipe, 3"" bend'],
    [cells.linkRenderer({ value: '0' }, '/', 'job'), null],
    [cells.iterableChipRenderer('text'), null],
    [TaskHelpers.statusAsIcon({ value: 'true' }), ''],
  ];
  // toBe compares by identity, so this table suits strings and null but not rendered elements.
  for (const [shown, expected] of table) expect(shown).toBe(expected);
});

test('dates stand in the time zone of the page, timestamps in that of the device', () => {
  // Registered before the zone is set, so that a failed expectation can't leave it behind for
  // other tests.
  onTestFinished(() => {
    hostPage.qlvGlobals = undefined;
  });
  const noon = Date.UTC(2024, 2, 5, 12);
  // Taken while the page names no zone, to serve as the device's own reading of noon.
  const onDevice = cells.dateTimeRenderer({ value: noon });
  hostPage.qlvGlobals = { timeZone: 'Australia/Sydney' };
  // Sydney is 11 hours ahead of UTC on this date, so 12:00 becomes 11:00pm on the same day.
  expect(cells.dateTimeRenderer({ value: noon })).toBe('05 Mar 2024 11:00pm');
  expect(cells.timestampToDateTimeRenderer({ value: noon / 1000 })).toBe(onDevice);
  // Formatting with an unknown zone throws, and display then falls back to the device's zone.
  hostPage.qlvGlobals = { timeZone: 'Mars/Olympus' };
  expect(cells.dateTimeRenderer({ value: noon })).toBe(onDevice);
});

test('links open the record that they name, and nothing that a value smuggles in', async () => {
  const show = (cell: ReactNode): void => showScreen(<p>{cell}</p>);
  // The trailing 1 goes with the target '_self' here, while newWindow: 1 for the chips below goes
  // with '_blank'.
  show(cells.linkRenderer({ value: 'Weir &amp; Sons' }, '/client/7', 'client', 1));
  await expect.element(page.getByText('Weir & Sons')).toBeVisible();
  const link = page.getByRole('link', { name: 'Open client' });
  await expect.element(link).toHaveAttribute('target', '_self');

  // Three kinds of tag: a value whose & and = must be encoded to stay inside id, a 0 that must
  // still count as an identifier, and a bare string that is both label and identifier.
  const tags = [{ value: '7&admin=1', label: 'Gas' }, { value: 0, label: 'Other' }, 'Water'];
  show(
    cells.iterableChipRenderer(tags, { url: '/tag?id={identifier}', entity: 'tag', newWindow: 1 }),
  );
  const gas = page.getByText('Gas');
  await expect.element(gas).toHaveAttribute('href', '/tag?id=7%26admin%3D1');
  await expect.element(gas).toHaveAttribute('target', '_blank');
  await expect.element(gas).toHaveClass('text-blue-50', 'bg-blue-600');
  await expect.element(page.getByText('Other')).toHaveAttribute('href', '/tag?id=0');
  await expect.element(page.getByText('Water')).toHaveAttribute('href', '/tag?id=Water');
});

test('a switch goes back when its update fails', async () => {
  // A result of false still counts as saved, since the toggle only looks for a rejection.
  const update = vi.fn(async () => false);
  const toggle = (value: string) =>
    cells.booleanToggleWithUpdate({ value, row: { id: 7 } }, update, 'Portal access');
  // The text '01' parses to 1, so the switch starts on and the first click sends 0.
  showScreen(toggle('01'));
  const control = page.getByRole('switch', { name: 'Portal access' });
  await expect.element(control).toBeChecked();
  await control.click();
  await expect.element(page.getByText('Portal access disabled')).toBeVisible();
  expect(update).toHaveBeenLastCalledWith(7, 0);

  // The toggle logs a failed update, which would otherwise clutter the test's output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  update.mockRejectedValueOnce(new Error('Locked.'));
  await control.click();
  await expect.element(page.getByText('There was an eror updating Portal access')).toBeVisible();
  // The switch was off before this second click, so being off again shows that the change was
  // undone.
  await expect.element(control).not.toBeChecked();
});

test('columns of days filter by the day, whatever the time', () => {
  const entered = { value: '2024-03-05' };
  const days = ['2024-03-04 23:59', '2024-03-05 08:00', '2024-03-06', null];
  const kept = cells.dateFilters().map(({ value, getApplyFilterFn }) => {
    const isKept = getApplyFilterFn(entered);
    // One digit for each day, 1 for kept: 'onOrAfter' gives 0110, because 08:00 on the 5th counts
    // as the 5th, while 23:59 on the 4th and the null drop out.
    return [value, days.map((day) => Number(isKept?.({ value: day }))).join('')];
  });
  expect(kept).toEqual([
    ['after', '0010'],
    ['onOrAfter', '0110'],
    ['before', '1000'],
    ['onOrBefore', '1100'],
    ['isEmpty', '0001'],
    ['isNotEmpty', '1110'],
  ]);
  // With no day entered there is null in place of a filter function, so the column isn't filtered.
  expect(cells.dateFilters()[0]?.getApplyFilterFn({ value: '' })).toBeNull();
});

test('the grid goes back to its first state with the filters that are wanted', () => {
  const apiRef = { current: { restoreState: vi.fn() } };
  const initialState = { columns: 3, filter: { filterModel: { items: [{ id: 9 }], logic: 'or' } } };
  const setFilters = vi.fn();
  // The old filter on 'due' gives way to the new one, 'name' stays, and the ids 4 and 5 become 0
  // and 1 by position.
  const filters = cells.applyDatesToFilters(
    {
      items: [
        { columnField: 'name', id: 4 },
        { columnField: 'due', id: 5 },
      ],
      logic: 'and',
    },
    [{ value: 'due' }],
    [{ columnField: 'due', operatorValue: 'after' }],
  );
  expect(filters).toEqual({
    items: [
      { columnField: 'name', id: 0 },
      { columnField: 'due', operatorValue: 'after', id: 1 },
    ],
    logic: 'and',
  });
  const { items } = filters;
  cells.resetStateWithFilters(apiRef, initialState, setFilters, items);
  // The filter model is replaced whole, not merged: the 'or' of the first state is gone, while
  // columns stays.
  const restored = { columns: 3, filter: { filterModel: { items } } };
  expect(apiRef.current.restoreState).toHaveBeenCalledWith(restored);
  expect(setFilters).toHaveBeenCalledWith({ items });
});
