/*
 * Checks which errors reach the company server's log, in what form, and what is held back. Errors
 * go in through the log functions, pass through submitError and are read back from the sample
 * company's recorded requests. A burst is over once 500 ms have gone by on the faked clock, so a
 * test advances it before it looks for a report.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { myNS, quillaven, quillavenState } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { submitError } from '../network/submit-error';
import { log_error, log_form_error, logUncaughtError, logUncaughtRejection } from './log-error';

let company: TestCompany;

beforeEach(async () => {
  freshDevice();
  company = await sampleCompany();
  // log_error looks submitError up at the moment of the call. Without this line the lookup would
  // throw, report() would swallow that, and no request would arrive.
  Object.assign(quillaven, { api: { network: { request: { submitError } } } });
  vi.spyOn(console, 'error').mockReturnValue();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

/** Lets the burst of errors end and gives the reports that reached the company. */
async function reports(): Promise<Record<string, unknown>[]> {
  vi.advanceTimersByTime(500);
  // The request arrives some time after the timer has fired, hence the polling. Where no report is
  // expected this would wait until it fails, so such a test asks the company directly.
  await vi.waitFor(async () =>
    expect(await company.requests('request', 'submitError')).not.toEqual([]),
  );
  return (await company.requests('request', 'submitError')).map(({ fields }) => fields);
}

const reported = async (): Promise<unknown> => JSON.parse(String((await reports())[0]?.string));

test('a burst of errors sends the last one, with all that it says', async () => {
  log_error('first');
  vi.advanceTimersByTime(100);
  log_error({ error: 'Failed to upload.', cause: new RangeError('Too big'), code: 3 });
  const sent = await reports();
  expect(sent).toHaveLength(1);
  // Message and stack of an Error are not enumerable: plain JSON.stringify would turn the cause
  // into {}.
  expect(JSON.parse(String(sent[0]?.string))).toMatchObject({
    error: 'Failed to upload.',
    cause: { message: 'Too big', stack: expect.stringContaining('log-error.test') },
    code: 3,
  });
});

test('a company that answers a report with nothing hears of no more, and the worker of none', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await company.reply('request', 'submitError', { body: null });
  log_error('first');
  await reports();
  await vi.waitUntil(() => !myNS.session.hideIndicator);
  vi.advanceTimersByTime(500);
  expect(await reports()).toHaveLength(1);
  expect(alert).not.toHaveBeenCalled();
});

test('no secret of the worker or of a customer gets into a report', async () => {
  // The secret fields are known by different marks: type, name, id (cc_csc is named a) or
  // autocomplete (b). The unticked checkbox stays out too, which leaves title and note.
  document.body.innerHTML = `
    <input name="title" value="Site check">
    <input type="checkbox" name="urgent" value="yes">
    <input type="password" name="current" value="SECRET">
    <input name="pay_cc_num" value="SECRET"><input name="pay_cc_expiry" value="SECRET">
    <input name="pay_cc_csc" value="SECRET"><input id="cc_csc" name="a" value="SECRET">
    <input name="b" autocomplete="one-time-code" value="SECRET">
    <input name="passcode" value="SECRET"><textarea name="note">Gate locked</textarea>`;
  const upload = { post: 'uploadV2', username: 'sam', password: 'SECRET', sid: 'SECRET' };
  // These secrets stand inside strings, where dropping keys doesn't help: pw=SECRET becomes pw=…,
  // and in the nested JSON the value is cut up to its closing quote, space included.
  const texts = {
    body: 'type=user&post=reset&pw=SECRET&data%5Bpassword%5D=SECRET',
    address: 'https://company.example/file/crm/7/?sid=SECRET',
    command: JSON.stringify({ payload: JSON.stringify({ password: 'SECRET word', row: 7 }) }),
  };
  const session = { userID: 31, sessionID: 'SECRET' };
  const secrets = { token: 'SECRET', securityKey: 'SECRET' };
  log_error({ msg: 'Upload failed', upload, texts, session, ...secrets });
  const [report] = await reports();
  expect(JSON.parse(String(report?.POSTDATA))).toEqual({
    title: 'Site check',
    note: 'Gate locked',
  });
  expect(report?.string).toContain('uploadV2');
  expect(`${report?.string}${report?.POSTDATA}`).not.toContain('SECRET');
  expect(vi.mocked(console.error).mock.calls.join()).not.toContain('SECRET');
});

test('errors on the way to the log stay there', async () => {
  const itself: Record<string, unknown> = {};
  itself.itself = itself;
  const unsent = [undefined, null, {}, 'Error.', 'No network connection could be established.'];
  // The circular object makes JSON.stringify throw inside report(), which swallows it; undefined
  // and null return at once. The other three are handed to submitError and still bring no request.
  for (const value of [itself, ...unsent]) {
    log_error(value);
    vi.advanceTimersByTime(500);
  }
  quillavenState.offlineMode = true;
  log_error('off line');
  vi.advanceTimersByTime(500);
  Object.assign(quillaven, { api: {} });
  log_error('before the page is ready');
  expect(await company.requests('request', 'submitError')).toEqual([]);
});

test('an error of the open form carries its state', async () => {
  Object.assign(quillaven.api, { form: { formID: 7, firstRun: true, storeData: 'everything' } });
  // The error is spread over the state, so its formID 8 replaces the form's 7. storeData isn't
  // among the listed state names and drops out; the stack is made on the spot, as the thrown
  // object has none.
  log_form_error({ msg: 'No such element', formID: 8 });
  expect(await reported()).toEqual({
    formID: 8,
    firstRun: true,
    msg: 'No such element',
    stack: expect.stringContaining('log_form_error'),
  });
});

test('what an open form throws may be anything', async () => {
  log_form_error(undefined);
  log_form_error('No such element');
  expect(await reported()).toMatchObject({ error: 'No such element' });
});

test('an uncaught error without an error object tells where it happened', async () => {
  logUncaughtError('Script error.', 'https://app.example/main.js', 12, 5);
  const [report] = await reports();
  expect(report?.string).toBe('Script error.\nhttps://app.example/main.js\n12\n5\n');
});

test('a request that nobody waits for may fail, and nothing else that nobody catches', async () => {
  // A real failed request supplies the reason, so the pattern meets the browser's own wording.
  const reason = await fetch('https://picture.invalid/').catch((error) => error);
  logUncaughtRejection({ reason });
  // Ends the burst here: otherwise the second failure would replace a report of the first and hide
  // it.
  vi.advanceTimersByTime(500);
  logUncaughtRejection({ reason: new TypeError('x is not a function') });
  const sent = await reports();
  expect(sent.map(({ string }) => string)).toEqual([expect.stringContaining('not a function')]);
});
