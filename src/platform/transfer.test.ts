/*
 * Runs downloads and uploads against a sample company server whose replies each test arranges
 * beforehand. Downloads are judged by what lies in the persistent files afterwards, uploads by
 * what the server has stored. Between them stands a table for `isStrayAnswer`, which tells a
 * wanted file from a page or message sent in its place. The device is made fresh once for the
 * whole file, so the tests share its storage.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { sampleCompany } from '../testing/company';
import { freshDevice } from '../testing/device';
import { files } from './files';
import { filePath } from './files/path';
import { isStrayAnswer } from './files/stray-answer';
import { download, upload } from './transfer';

beforeAll(freshDevice);

const path = filePath('r7', 'manual.pdf');
const kept = async (): Promise<string> => (await files.persistent.read(path)).text();

test('a download replaces the file when all of it has arrived, and never by half', async () => {
  const company = await sampleCompany();
  const address = `${company.address}file/company/7/manual.pdf`;
  // `seen` is declared further down, which works because the callback reads it only once a
  // download runs.
  const fetchIt = (): Promise<File> =>
    download(address, files.persistent, path, { onProgress: (progress) => seen(progress) });
  const seen = vi.fn();

  await company.reply('file', 'company/7/manual.pdf', { body: 'first edition' });
  expect(await (await fetchIt()).text()).toBe('first edition');
  // "first edition" is 13 bytes long, so the last report covers the whole file.
  expect(seen).toHaveBeenLastCalledWith(expect.objectContaining({ loaded: 13 }));

  // Errors, broken connections and web pages sent in place of the file all have to reject. The
  // last reply starts with a line break, so a page must be recognised behind white space too.
  for (const reply of [
    { status: 500, body: 'busy' },
    { body: '' },
    { lost: true },
    { body: 'second edition', cut: true },
    { html: '<h1>Log in to this Wi-Fi</h1>' },
    { body: '\n<!DOCTYPE html><title>Busy</title>' },
  ]) {
    await company.reply('file', 'company/7/manual.pdf', reply);
    await expect(fetchIt()).rejects.toThrow();
    // Read again after each failure, since a later good state could hide that one of them had
    // touched the file.
    expect(await kept()).toBe('first edition');
  }
});

// Neither the type nor the text decides alone. A PDF sent as `text/html` is kept for its content,
// and a spreadsheet that opens with an `<html>` tag for its own type. The same `logo.svg` is kept
// with SVG inside but stray with an HTML doctype.
test.each([
  ['manual.html', 'text/html', '<h1>Manual</h1>', false],
  ['prices.xls', 'application/vnd.ms-excel', '<html xmlns:o="office">', false],
  ['manual.pdf', 'text/html', '%PDF-1.7', false],
  ['notes.txt', 'text/html', 'Mind the step', false],
  ['logo.svg', 'text/html', '<svg xmlns="http://www.w3.org/2000/svg">', false],
  ['logo.svg', 'text/html', '<!doctype html><title>Log in', true],
  ['manual.pdf', null, '<html>', true],
  ['logo.png', 'text/html; charset=utf-8', ' <p>Busy', true],
  ['logo.png', 'application/json', '{"error":"Please sign in."}', true],
])('%s of type %s with "%s": a stray answer is %s', (name, type, text, isStray) => {
  expect(isStrayAnswer(name, type, new TextEncoder().encode(text))).toBe(isStray);
});

test('a caller can end a download that never answers', async () => {
  const company = await sampleCompany();
  await company.reply('file', 'slow', { silence: true });
  const caller = new AbortController();
  const stopped = download(`${company.address}file/slow`, files.persistent, filePath('slow'), {
    signal: caller.signal,
  });
  caller.abort(new Error('Stopped'));
  await expect(stopped).rejects.toThrow('Stopped');
  // Nothing may lie under the path, not even an empty file.
  expect(await files.persistent.kind(filePath('slow'))).toBeUndefined();
});

/**
 * Asks the server where to send a file. Each upload here fetches an address of its own first.
 */
async function uploadAddress(server: string): Promise<string> {
  const body = new URLSearchParams({ type: 'upload', post: 'request' });
  return (await (await fetch(server, { method: 'POST', body })).json()).upload_url;
}

test('an upload sends the file under the chosen verb and tells how far it is', async () => {
  const company = await sampleCompany();
  const seen = vi.fn();
  const photo = new Blob([new Uint8Array(300_000)]);
  const headers = { 'Content-Type': 'application/octet-stream' };
  const address = await uploadAddress(company.address);
  const answer = await upload(address, photo, { verb: 'PUT', headers, onProgress: seen });
  expect(answer).toEqual({ status: 200, body: '' });
  // The last report must equal the size of the blob, 300,000 bytes.
  expect(seen).toHaveBeenLastCalledWith(expect.objectContaining({ loaded: 300_000 }));

  // A form gets no content type from the caller: the browser has to write it, with the boundary
  // between the parts.
  const form = new FormData();
  form.append('name', 'Meter');
  form.append('file', photo, 'meter.jpg');
  await upload(await uploadAddress(company.address), form, { verb: 'POST' });

  const [sent, posted] = await company.stored();
  expect(sent).toMatchObject({ method: 'PUT', contentType: 'application/octet-stream' });
  expect(sent?.content.size).toBe(300_000);
  expect(posted).toMatchObject({ method: 'POST', fields: { name: 'Meter' } });
});

test('a signal lets go of a file that has been sent', async () => {
  const company = await sampleCompany();
  // The spy sits on the prototype, so it notices the call on whichever request the upload has
  // made.
  const stop = vi.spyOn(XMLHttpRequest.prototype, 'abort');
  const caller = new AbortController();
  const address = await uploadAddress(company.address);
  await upload(address, new Blob(['x']), { signal: caller.signal });
  // Comes after the upload has finished. A listener still on the signal would call `abort` and
  // keep the request, with its file, in memory.
  caller.abort();
  expect(stop).not.toHaveBeenCalled();
  stop.mockRestore();
});

test('a refused upload fails with the words of the storage', async () => {
  const company = await sampleCompany();
  // Swaps the last folder and the name, so that `7/attachment` would become `none/x`, an address
  // the server never gave out.
  const address = `${await uploadAddress(company.address)}`.replace(/[^/]+\/attachment/, 'none/x');
  await expect(upload(address, new Blob(['x']))).rejects.toMatchObject({
    status: 403,
    body: expect.stringContaining('signed'),
  });
});
