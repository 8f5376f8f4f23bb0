/*
 * Drives the footer's buttons in a browser: the drawers they open and close, where the focus lands
 * in them, and the switch for offline mode. Drawers close with an animation and screens load on
 * demand, so the steps wait for what they expect to appear or vanish before the next tap.
 */
import { afterEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { quillavenState } from '../../namespace';
import { freshDevice } from '../../testing/device';
import { showScreen } from '../../testing/show-screen';
// A busy machine takes its time over what the taps load.
import '../articles/ArticlesIndex';
import '../help/HelpModule';
import { AppTheme } from '../theme';
import { FixedFooterIconsOnly } from './FixedFooterIconsOnly';

// Offline mode lives in shared state that outlasts a rendered screen, so a test that left it on
// would put the next one off line.
afterEach(() => {
  quillavenState.offlineMode = false;
});

test('each button opens its screen in a drawer that closes again', async () => {
  freshDevice();
  showScreen(
    <AppTheme>
      <FixedFooterIconsOnly showHelp showUpdates />
    </AppTheme>,
  );
  // Each pair holds a button's name and a text that its screen shows once it has loaded.
  for (const [name, content] of [
    ['Updates', 'Photos that travel faster'],
    ['Help', 'User Guide'],
    ['Settings', 'Photos'],
  ] as const) {
    await page.getByRole('button', { name }).click();
    const row = page.getByText(content);
    await expect.element(row).toBeVisible();
    await page.getByRole('button', { name: 'Back' }).click();
    // The same drawer serves the next button, so it must be gone before the next tap.
    await expect.element(row).not.toBeInTheDocument();
  }
});

test('readers begin at the title of a drawer, and of each page in it', async () => {
  freshDevice();
  showScreen(
    <AppTheme>
      <FixedFooterIconsOnly showHelp showUpdates />
    </AppTheme>,
  );
  // A screen reader goes on from the element that has the focus, hence the check on the heading.
  const beginsAt = (name: string): Promise<unknown> =>
    expect.element(page.getByRole('heading', { name })).toHaveFocus();
  const isNamed = (name: string): Promise<unknown> =>
    expect.element(page.getByRole('dialog', { name })).toBeVisible();
  for (const name of ['Updates', 'Help']) {
    await page.getByRole('button', { name }).click();
    await beginsAt(name);
    await isNamed(name);
    await page.getByRole('button', { name: 'Back' }).click();
    await expect.element(page.getByRole('heading', { name })).not.toBeInTheDocument();
  }
  await page.getByRole('button', { name: 'Updates' }).click();
  await page.getByRole('link', { name: 'Photos that travel faster' }).click();
  await beginsAt('Photos that travel faster');
  await isNamed('Updates');
  // One tap must lead from an article back to the footer, because the next button is the footer's
  // own.
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Settings' }).click();
  await beginsAt('Settings');
  await page.getByRole('link', { name: 'General' }).click();
  await beginsAt('General');
  // The settings drawer takes the name of the page within it, whereas the drawer of articles kept
  // the name "Updates".
  await isNamed('General');
});

test('the switch takes the app off line and back, and says so', async () => {
  // The state may hold a string as well as a boolean; the switch must still report itself as
  // pressed.
  quillavenState.offlineMode = '1';
  showScreen(<FixedFooterIconsOnly showOffline showOfflineText />);
  const offline = page.getByRole('button', { name: 'Offline mode' });
  await expect.element(offline).toHaveAttribute('aria-pressed', 'true');
  // One is the chip, the other the label of the switch.
  expect(page.getByText('Offline mode').elements()).toHaveLength(2);
  await offline.click();
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('Disabled offline mode');
  // After a tap the state is a true boolean: it goes from '1' to false, and then to true.
  expect(quillavenState.offlineMode).toBe(false);
  await offline.click();
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('Enabled offline mode');
  expect(quillavenState.offlineMode).toBe(true);
});
