/*
 * Draws the renderers of grid cells outside a grid, one labelled line per case, so that they can
 * be compared at a glance. Each row pairs a label with what a helper returns for a made-up cell,
 * and the stack below prints the pairs in order.
 */
import Stack from '@mui/material/Stack';
import type { ReactElement, ReactNode } from 'react';
import { DataGridHelpers } from '../ui/datagrid-helpers';
import { ContactHelpers } from '../ui/helpers/contact-helpers';
import { TaskHelpers } from '../ui/task-helpers';

/** What the cells of a grid show. */
export function Cells(): ReactElement {
  // The small part of a grid's cell parameters given to the renderers: the value, and a row with
  // fixed ids.
  const cell = (value: unknown) => ({ value, row: { id: 7, crmid: 42 } });
  const users = [{ value: 7, label: 'Ana Weir' }];
  // Values come as text and as numbers on purpose of variety: the flags are '1', '0' and 1, and
  // the owner '7' stands beside an option whose value is the number 7. The toggle's update
  // resolves without storing anything.
  const rows: [string, ReactNode][] = [
    ['Active', DataGridHelpers.booleanAsIcon(cell('1'))],
    ['Archived', DataGridHelpers.booleanAsIcon(cell('0'))],
    ['Portal', DataGridHelpers.booleanToggleWithUpdate(cell(1), async () => {}, 'Portal access')],
    ['Owner', DataGridHelpers.userRenderer(cell('7'), users, '/users/7')],
    ['Company', DataGridHelpers.singleSelectRenderer(cell('7'), users, '/company/7')],
    ['Due', DataGridHelpers.dateTimeRenderer(cell(Date.now()))],
    ['Phone', DataGridHelpers.phoneNumberRenderer(cell('+61255501190'))],
    ['Amount', DataGridHelpers.moneyRenderer(cell('12.5'))],
    ['Client', ContactHelpers.contactLinkRenderer(cell('Weir &amp; Sons'), 'client')],
    ['Tags', DataGridHelpers.iterableChipRenderer(['Gas', 'Water'], { variant: 'indigo' })],
    ['Jobs', DataGridHelpers.iterableChipRenderer(['Site visit'], { url: '/job/{identifier}' })],
    ...TaskHelpers.taskTypes.map(({ label }): [string, ReactNode] => [
      'Task',
      TaskHelpers.typeAsIcon(label, undefined, true),
    ]),
  ];
  // The label "Task" repeats for each task type, so the place in the list is added to keep the
  // keys apart, as in "Task11" and "Task12".
  return (
    <Stack spacing={1} sx={{ p: 2 }}>
      {rows.map(([name, content], place) => (
        <div key={`${name}${place}`}>
          {name}: {content}
        </div>
      ))}
    </Stack>
  );
}
