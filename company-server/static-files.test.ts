import { expect, test } from 'vitest';

const read = (path: string): Promise<Response> =>
  fetch(`/company-server/static-files/file/${path}`);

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
  for (const path of [
    'company/4120/..%2F..%2Ftypes.ts',
    'company/4120/nothing.pdf',
    'form/4120/1/',
  ]) {
    expect((await read(path)).status).toBe(404);
  }
});
