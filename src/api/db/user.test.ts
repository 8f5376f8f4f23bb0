import { expect, test } from 'vitest';
import { freshDevice } from '../../testing/device';
import { rememberHash } from '../base/remember-hash';
import { user } from './user';

freshDevice();

interface Saved {
  id: number;
  password: string;
  securityKey?: string;
  countryCode?: string;
}

const saved = ({ id, password, securityKey = '', countryCode = 'NZ' }: Saved): Promise<void> =>
  user.save.promise(
    id,
    'acme',
    'Acme Ltd',
    5,
    `worker${id}`,
    password,
    'ff0000',
    securityKey,
    countryCode,
    '{"a":1}',
    '',
    1,
    2,
    4,
    '12',
  );

test('keeps one row for each user, replaced by the next sign-in', async () => {
  await saved({ id: 1, password: await rememberHash(1, 5, 'old'), securityKey: '1111' });
  await saved({ id: 2, password: 'theirs', countryCode: '' });
  await saved({ id: 1, password: await rememberHash(1, 5, 'new') });

  expect(await user.load.promise('acme', 'worker1', 'new')).toEqual({
    userID: 1,
    companyID: 5,
    tradingName: 'Acme Ltd',
    colourCode: 'ff0000',
    timezone: '12',
    userVars: '{"a":1}',
    companyVars: '',
    flags: 1,
    crmFlags: 2,
    companyFlags: 4,
    countryCode: 'NZ',
    securityKey: '6284',
  });
  await expect(user.load.promise('acme', 'worker1', 'old')).rejects.toMatchObject({ error: 1 });
  expect(await user.load.promise('acme', 'worker2', 'theirs')).toMatchObject({ countryCode: 'AU' });
});

test('a reset password takes the place of the kept one', async () => {
  await saved({ id: 3, password: '' });
  await user.update.promise(3, { password: await rememberHash(3, 5, 'fresh'), tradingName: 'New' });
  const account = await user.load.promise('acme', 'worker3', 'fresh');
  expect(account).toMatchObject({ tradingName: 'New', securityKey: '6284' });
});
