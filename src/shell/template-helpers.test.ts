import { expect, it } from 'vitest';
import { encAttr, encAttrnlbr, spreadProps } from './template-helpers';

const awkward = `"Valves" & <taps> 'n' pipes=1`;

it('writes attributes that read back as they were', () => {
  const host = document.createElement('div');
  host.innerHTML = `<i ${encAttr('title', awkward)} ${spreadProps({ name: awkward, count: 3 })} ${spreadProps({ id: '7' }, 'row-')}></i>`;
  const { title, dataset, attributes } = host.firstElementChild as HTMLElement;
  expect(title).toBe(awkward);
  expect(dataset).toMatchObject({ name: awkward, count: '3' });
  expect(attributes.getNamedItem('row-id')?.value).toBe('7');
  expect(attributes).toHaveLength(4);
  expect(spreadProps(undefined)).toBe('');
});

it('gives the text alone when it is asked for', () => {
  expect(encAttr('item', 'Nuts & bolts', 'true')).toBe('Nuts &amp; bolts');
  expect(encAttr('item', 'Nuts & bolts', 'false')).toBe('item="Nuts &amp; bolts"');
  expect(encAttrnlbr('item', 'Up <1>\nDown')).toBe('Up &lt;1&gt;\n<br />Down');
});
