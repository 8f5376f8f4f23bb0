/*
 * Checks the short texts that templates show for an answer: file counts, payment amounts and
 * places. Each case stores one value under index 0 and calls the helper directly, without looking
 * at the page.
 */
import { expect, it } from 'vitest';
import { freshDevice } from '../../testing/device';
import { answersTo, element, section, showForm } from '../../testing/open-form';
import { type FieldType, fieldTypeOf } from '../fields/field-type';
import { getLocationValue } from './details';

freshDevice();

/**
 * Joined by a space, as `getLocationValue` joins its lines.
 */
const lines = (...texts: string[]): string => texts.map((text) => `<div>${text}</div>`).join(' ');

// No value at all counts as no files. Zero and one have wordings of their own, and from two on the
// number is put before the plural. Amounts get two decimals, and free text is encoded.
it.each([
  ['formPhoto', 'getPhotoCount', [], { img: {} }, 'No Photos Attached'],
  ['formPhoto', 'getPhotoCount', [], { img: { 1: {} } }, '1 Photo Attached'],
  ['formPhoto', 'getPhotoCount', [], { img: { 1: {}, 2: {}, 3: {} } }, '3 Photos Attached'],
  ['formAttachment', 'getAttachmentCount', [], undefined, 'No Attachments'],
  ['formAttachment', 'getAttachmentCount', [], { files: { 7: {}, 8: {} } }, '2 Attachments'],
  ['formPayment', 'getPayment', ['subTotal'], { subTotal: 12.5 }, 'value="12.50"'],
  ['formPayment', 'getPayment', ['subTotal'], {}, 'value="0.00"'],
  ['formPayment', 'getPayment', ['tax'], { tax: '1.5' }, '1.50'],
  ['formPayment', 'getPayment', ['description'], { description: '<b>' }, '&lt;b&gt;'],
  ['formPayment', 'getPayment', ['billingName'], { billingName: 'Amy' }, '0.00'],
])('%s: %s(%j) of %j is %s', async (type, name, given, value, shown) => {
  const field = element(type);
  // The form has to be shown first, since the helpers read the answer from the open form's store.
  await showForm([section([field])], answersTo(field, { 0: value }));
  const { helpers } = fieldTypeOf(type) as FieldType;
  expect(helpers?.[name]?.(field, '0', ...given)).toBe(shown);
});

// A scan without a date or a place gives no lines, and neither does a `formGPS` answer, though it
// holds both numbers.
it.each([
  ['formBarcode', { text: '1', date: 0, lat: '', lng: '' }, ''],
  ['formText', { text: 'Dock', lat: -33.9, lng: 151.2 }, lines('Lat: -33.9', 'Lng: 151.2')],
  ['formGPS', { lat: 1, lng: 2 }, ''],
])('%s %j tells where it was found', async (type, value, shown) => {
  const field = element(type);
  await showForm([section([field])], answersTo(field, { 0: value }));
  expect(getLocationValue(field, '0')).toBe(shown);
});
