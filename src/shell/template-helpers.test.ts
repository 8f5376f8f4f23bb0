/*
 * Checks the template helpers by what comes out of them: attributes are parsed by the browser and
 * read back, encoded text is compared letter by letter, and the block helper is called as a
 * template would call it.
 */
import Handlebars from 'handlebars/runtime';
import { expect, it } from 'vitest';
import { myNS } from '../namespace';
import { defaultRecords } from '../records/shared-records';
import { encAttr, encAttrnlbr, spreadProps } from './template-helpers';

const awkward = `"Valves" & <taps> 'n' pipes=1`;

it('writes attributes that read back as they were', () => {
  const host = document.createElement('div');
  host.innerHTML = `<i ${encAttr('title', awkward)} ${spreadProps({ name: awkward, count: 3 })} ${spreadProps({ id: '7' }, 'row-')}></i>`;
  const { title, dataset, attributes } = host.firstElementChild as HTMLElement;
  expect(title).toBe(awkward);
  expect(dataset).toMatchObject({ name: awkward, count: '3' });
  expect(attributes.getNamedItem('row-id')?.value).toBe('7');
  // Title, data-name, data-count and row-id make four. A quote that wasn't encoded would end its
  // value early and leave more attributes behind.
  expect(attributes).toHaveLength(4);
  expect(spreadProps(undefined)).toBe('');
});

it('gives the text alone when it is asked for', () => {
  expect(encAttr('item', 'Nuts & bolts', 'true')).toBe('Nuts &amp; bolts');
  expect(encAttr('item', 'Nuts & bolts', 'false')).toBe('item="Nuts &amp; bolts"');
  expect(encAttrnlbr('item', 'Up <1>\nDown')).toBe('Up &lt;1&gt;\n<br />Down');
});

it('draws a block for companies that have a feature', () => {
  Object.assign(myNS, defaultRecords());
  // The company has this one feature only, so FLAG_ASSETS draws the other branch. So does
  // FLAG_UNHEARD_OF, for which myNS.companyFlags has no entry.
  myNS.session.companyFlags = myNS.companyFlags.FLAG_FORM_SKETCH;
  const drawn = (feature: string): string =>
    Handlebars.helpers.companyFlags?.call({}, feature, { fn: () => 'has', inverse: () => 'lacks' });
  expect(['FLAG_FORM_SKETCH', 'FLAG_ASSETS', 'FLAG_UNHEARD_OF'].map(drawn)).toEqual([
    'has',
    'lacks',
    'lacks',
  ]);
});
