import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { sampleCompany } from '../../../testing/company';
import { showScreen } from '../../../testing/show-screen';
import { hostPage } from '../../host-page';
import { keepPaused } from './pause';
import { SessionListener } from './SessionListener';

// A file of its own: the page remembers for a while what a company has switched on.
test('a restart frees no paused device while the company is busy, and people can go on', async () => {
  const { address, reply, requests } = await sampleCompany();
  hostPage.myNS = { config: { server: address }, session: {} };
  const channel = 'private-user-35-environment-PROD';
  const tom = { company: 'copperline', username: 'tom', password: 'washer' };
  const place = { pusherKey: '', pusherCluster: 'ap4', pusherAddress: address, domain: address };
  keepPaused(channel);
  await reply('system', 'environmentFlag', { error: 'Busy.' });
  // The page of a test stands in a frame, where nothing is shown.
  vi.stubGlobal('parent', window);
  onTestFinished(() => void vi.unstubAllGlobals());
  showScreen(<SessionListener {...place} pusherChannel={channel} requestParams={tom} />);

  const goOn = page.getByRole('button', { name: 'Continue on this device' });
  await expect.element(goOn).toBeVisible();
  await expect.poll(() => requests('system', 'environmentFlag')).toHaveLength(1);
  await expect.poll(() => requests('universal', 'pusher_auth')).toHaveLength(1);
  await goOn.click();
  await expect.element(goOn).not.toBeInTheDocument();
});
