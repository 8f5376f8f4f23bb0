/*
 * Fetches files of the sample company from the development server and checks their types, contents
 * and refusals. Most addresses are written down in a table; the others are found on the way, in a
 * form's definition or in the reply to a saved quote. Sheets are read back as text through pdf.js,
 * which gets its worker from here.
 */
import Reader from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker';
import { expect, test } from 'vitest';

const read = (path: string): Promise<Response> =>
  fetch(`/company-server/static-files/file/${path}`);

// A row holds the path below `file/`, a part of the content type and a text that the body must
// contain. For binary files that text is a format marker that stays readable when the bytes are
// decoded as text.
test.each([
  ['form/4120/513/?r=1', 'application/json', '"name":"jobTitle"'],
  ['form/4120/524/event/?r=1', 'application/json', 'set_invisible'],
  ['form/4120/513/default/?r=1', 'application/json', 'Site left clean and tidy.'],
  ['form/4120/513/reports/?r=1', 'text/plain', '===REPORT===Customer copy\n'],
  ['form/4120/525/image/van.png', 'image/png', 'PNG'],
  ['job/4120/2101/513/?r=1', 'application/json', 'Leaking hot water unit'],
  ['job/4120/2101/515/?r=1', 'application/json', 'Harbour Street Strata'],
  ['company/4120/error-codes.pdf', 'application/pdf', '%PDF'],
  ['company-thumb/4120/4002?ext=png', 'image/png', 'PNG'],
  ['upload/40021/tap-before.jpg', 'image/jpeg', 'JFIF'],
  ['upload/40028/2.0.0.drain-content.base64.png', 'text/plain', 'data:image/png;base64,'],
  ['crm/4120/invoice/31/?sid=1', 'application/pdf', '%PDF'],
])('%s', async (path, type, content) => {
  const response = await read(path);
  expect(response.headers.get('Content-Type')).toContain(type);
  expect(await response.text()).toContain(content);
});

test('a form icon is named after its content, and nothing lies outside the shelves', async () => {
  const definition = await (await read('form/4120/527/')).text();
  const [icon] = /[0-9a-f]{32}\.png/.exec(definition) ?? [];
  expect((await read(`form-icon/527/${icon}?mobile=true`)).status).toBe(200);
  // `%2F` keeps the first path in one piece. With plain slashes, `fetch` would resolve the `..`
  // itself and ask for another address.
  for (const path of [
    'company/4120/..%2F..%2Ftypes.ts',
    'company/4120/nothing.pdf',
    'form/4120/1/',
  ]) {
    expect((await read(path)).status).toBe(404);
  }
});

/** What can be read on the first page of a document's sheet. */
async function sheet(path: string): Promise<string> {
  const { getDocument, PDFWorker } = await import('pdfjs-dist/legacy/build/pdf.mjs');
  const reader = new Reader();
  const data = await (await read(path)).arrayBuffer();
  const pdf = await getDocument({ data, worker: PDFWorker.create({ port: reader }) }).promise;
  const { items } = await (await pdf.getPage(1)).getTextContent();
  reader.terminate();
  // Marked content has no `str` and counts as empty. Joining with spaces puts neighbouring cells
  // on one line for the patterns below.
  return items.map((item) => ('str' in item ? item.str : '')).join(' ');
}

test('the sheet of a quote or invoice is that of the document that was asked for', async () => {
  // Two at 1,079 make 2,158.00; the tax of 215.80 brings the total to 2,373.80.
  const line = {
    0: {
      description: 'Pump & pipes\nwith fittings',
      quantity: '2',
      unitAmount: '1079',
      tax: 'OUTPUT',
    },
  };
  const quote = {
    invoiceType: 'quote',
    clientid: '703',
    taxType: '2',
    currency: 'AUD',
    date: '2027-01-05',
    line,
  };
  const body = new URLSearchParams({
    type: 'crm/invoice',
    post: 'edit',
    id: '0',
    data: JSON.stringify(quote),
  });
  // This goes to the same company copy that `read` asks, or the new quote would not be found
  // there.
  const saved = await fetch('/company-server/static-files/', { method: 'POST', body });
  const { invoiceID, invoiceNumber } = await saved.json();

  const written = await sheet(`crm/4120/quote/${invoiceID}/?sid=1`);
  for (const text of [
    `Quote ${invoiceNumber}`,
    '5 Jan 2027',
    'Northgate Bakery',
    'Pump & pipes',
    'with fittings',
    '1,079.00',
    '215.80',
    '2,373.80',
  ])
    expect(written).toContain(text);
  expect(written).not.toContain('Amount due');

  const partlyPaid = await sheet('crm/4120/invoice/22/?sid=1');
  // ` +` allows for extra spaces, since empty items are joined in as well.
  expect(partlyPaid).toMatch(/Tax invoice INV-00022.*Paid +500.00 +Amount due AUD +1,095.00/);
  expect((await read('crm/4120/invoice/999999/?sid=1')).status).toBe(404);
});
