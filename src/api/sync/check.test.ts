import { afterAll, beforeAll, expect, test } from 'vitest';
import { myNS } from '../../namespace';
import { beginSession } from '../../records/session';
import { sampleCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { close, promiseExecuteQuery } from '../db/connection';
import { sync } from '.';

beforeAll(freshDevice);
afterAll(close);

test('workers who share a phone have the registers sent again that the other has taken', async () => {
  const company = await sampleCompany();
  const [sam, mia] = [31, 32];
  for (const [index, userID] of [sam, sam, mia, sam].entries()) {
    beginSession();
    Object.assign(myNS.session, { companyID: 4120, userID });
    const complianceLastModified = 90 + index;
    const compliance = { 1: { id: 1, title: 'Incidents', userID, deleted: '0' } };
    await company.reply('sync', 'checkV2', { body: { compliance, complianceLastModified } });
    await sync.init(['jobType']);
    const stored = `SELECT "time" FROM "timestamps" WHERE "type" = 'compliance' AND "userID" = ?`;
    await expect
      .poll(() => promiseExecuteQuery(stored, [userID]))
      .toEqual([{ time: String(complianceLastModified) }]);
  }
  const asked = await company.requests('sync', 'checkV2');
  expect(asked.map(({ fields }) => fields.compliance)).toEqual(['0', '90', '0', '0']);
});
