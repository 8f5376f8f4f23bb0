/*
 * Puts a piece of a page in the document, sends one event on the window and compares the text
 * left, which shows how the listeners find their elements.
 */
import { expect, test } from 'vitest';
import './live-texts';

// A count of 0 leaves 'Jobs ' without a number. Job '8' leaves the row of job 7 alone.
test.each<[markup: string, event: string, detail: unknown, text: string]>([
  ['<a class="dashboard-job"><label></label></a>', 'api.db.job.count', { count: 3 }, 'Jobs 3'],
  ['<a class="dashboard-job"><label></label></a>', 'api.db.job.count', { count: 0 }, 'Jobs '],
  ['<a class="dashboard-lead"><label></label></a>', 'sync.leadCount', '12', 'Leads 12'],
  ['<b class="job-list-offline-status-7">No</b>', 'job.downloaded', 7, 'Yes'],
  ['<b class="job-list-offline-status-7">No</b>', 'job.downloaded', '8', 'No'],
  ['<p id="li-submitted-text-sfid-7">Waits</p>', 'form.submitted', 7, ''],
  ['<p id="clientViewLatestNote"></p>', 'client.note', 'Call <b>first</b>', 'Call <b>first</b>'],
])('%s hears of %s %j', (markup, event, detail, text) => {
  document.body.innerHTML = markup;
  window.dispatchEvent(new CustomEvent(event, { detail }));
  expect(document.body.textContent).toBe(text);
});
