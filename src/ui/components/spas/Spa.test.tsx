/*
 * Checks how often the company server is asked for the profile while the page goes from nobody
 * signed in to one user and then another. The session sits in the page-wide hostPage and the
 * answer in module state, so the steps build on each other: 1, 2 and 3 are running totals, and
 * their order matters.
 */
import { useContext } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { showHook } from '../../../testing/show-screen';
import { hostPage } from '../../host-page';
import { CompanyProfileContext } from '../providers/CompanyProfileProvider';

let company: TestCompany;

beforeEach(async () => {
  company = await sampleCompany();
});

const signIn = (companyID: number | string, userID: number | string): void => {
  hostPage.myNS = { config: { server: company.address }, session: { companyID, userID } };
};

const showProfile = () => showHook(() => useContext(CompanyProfileContext));
const asked = async (): Promise<number> => (await company.requests('user', 'whoAmI')).length;

test('the company is asked for once in each sign-in, and by nobody before', async () => {
  // Number('') is 0, so fetchProfile returns before it posts. Removing the session record instead
  // would count as signed in.
  signIn('', '');
  const before = await showProfile();
  expect(before.current.getAreaCode()).toBe('+61');

  signIn(4120, 31);
  const screens = await Promise.all([showProfile(), showProfile()]);
  for (const screen of screens) await vi.waitUntil(() => screen.current.name);
  expect(await asked()).toBe(1);

  await company.reply('user', 'whoAmI', {
    body: { company: { name: 'Other Ltd', defaultAreaCode: '+64' } },
  });
  // The key changes from '4120/31/' to '4121/32/', which discards the first answer.
  signIn(4121, 32);
  const next = await showProfile();
  await vi.waitUntil(() => next.current.name === 'Other Ltd');
  expect(next.current.getAreaCode()).toBe('+64');
  expect(await asked()).toBe(2);

  next.current.onRefresh(true);
  await vi.waitUntil(async () => (await asked()) === 3);
});
