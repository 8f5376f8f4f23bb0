/*
 * Renders three Handlebars templates with small records, parses the markup into a detached
 * fragment and compares what its nodes hold. Names and descriptions carry tags on purpose: they
 * come back whole as text only if the template has escaped them. The helpers are imported just for
 * their side effect.
 */
import { expect, test } from 'vitest';
import '../../shell/template-helpers';
import tInvoiceLineText from './tInvoiceLineText.hbs';
import tInvoiceViewSignature from './tInvoiceViewSignature.hbs';
import attachments from './view/template_invoice_attachment.hbs';

/**
 * The content of a template element is inert, so the pictures named in the markup aren't fetched.
 */
const drawn = (markup: string): DocumentFragment => {
  const template = document.createElement('template');
  template.innerHTML = markup;
  return template.content;
};

test('an attachment is shown by its picture or an icon, and named by its key', () => {
  const shared = { file: 'https://files.example/7', ext: 'csv', flags: 3 };
  const list = drawn(
    attachments([
      { ...shared, key: 7, name: '<b>List</b>', description: '', smallfile: 'fi fi-csv' },
      {
        ...shared,
        key: 8,
        id: 80,
        name: 'Pump',
        smallfile: 'small.png',
        isImage: true,
        canPrint: true,
      },
    ]),
  );
  const [sheet, picture] = list.querySelectorAll('li');
  // The null matters: a missing list item would give undefined here, so this also proves that the
  // item exists and merely has no picture.
  expect([
    sheet?.id,
    sheet?.querySelector('img'),
    sheet?.querySelector('.icon')?.className,
  ]).toEqual(['invoice_attachment_7', null, 'icon fi fi-csv']);
  // Unescaped, the tags would become an element and the text would be only "List".
  expect(sheet?.querySelector('.item-title')?.textContent).toBe('<b>List</b>');
  expect(sheet?.querySelector('.resource-print')).toBeNull();
  // The second record alone has canPrint, hence Print here and no such link in the first.
  expect([...(picture?.querySelectorAll('a') ?? [])].map(({ textContent }) => textContent)).toEqual(
    ['Print', 'Email', 'Edit', 'Delete'],
  );
});

test('lines and signatures show what people have written as text', () => {
  const line = { name: 'LAB', description: '<i>Tap</i>', quantity: 2, cost: 45, discount: 0 };
  const row = tInvoiceLineText({ ...line, account: '200 - Sales', tax: '10.00' });
  const cells = [...drawn(`<table>${row}</table>`).querySelectorAll('td')];
  expect(cells.map(({ textContent }) => textContent)).toEqual([
    'LAB',
    '<i>Tap</i>',
    '2',
    '45',
    '0',
    '200 - Sales',
    '10.00',
  ]);
  const signature = drawn(tInvoiceViewSignature({ count: 2, name: 'Ann <b>', date: '5th Mar' }));
  // The count becomes part of the element's id, here 2.
  const block = signature.querySelector('#invoice-view-signature-2-block');
  expect(block?.textContent).toContain('Ann <b>');
});
