import { afterEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { quillavenState } from '../../namespace';
import { showScreen } from '../../testing/show-screen';
import { FixedFooterIconsOnly } from './FixedFooterIconsOnly';
import { sideScreens } from './side-screens';

afterEach(() => {
  quillavenState.offlineMode = false;
  delete sideScreens.help;
});

test('a button is there when its screen is, and its screen closes again', async () => {
  sideScreens.help = ({ onBack }) => (
    <button type="button" onClick={onBack}>
      Done
    </button>
  );
  showScreen(<FixedFooterIconsOnly showHelp showUpdates />);
  const help = page.getByRole('button', { name: 'Help' });
  await expect.element(help).toBeVisible();
  expect(page.getByRole('button').elements()).toEqual([help.element()]);
  await help.click();
  await page.getByRole('button', { name: 'Done' }).click();
  await expect.element(page.getByText('Done')).not.toBeInTheDocument();
});

test('the switch takes the app off line and back, and says so', async () => {
  quillavenState.offlineMode = '1';
  showScreen(<FixedFooterIconsOnly showOffline showOfflineText />);
  const offline = page.getByRole('button', { name: 'Offline mode' });
  await expect.element(offline).toHaveAttribute('aria-pressed', 'true');
  expect(page.getByText('Offline mode').elements()).toHaveLength(2);
  await offline.click();
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('Disabled offline mode');
  expect(quillavenState.offlineMode).toBe(false);
  await offline.click();
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('Enabled offline mode');
  expect(quillavenState.offlineMode).toBe(true);
});
