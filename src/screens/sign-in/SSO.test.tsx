/*
 * Runs the provider sign-in in a browser against a sample company. Before each test an account is
 * put into myNS.settings and copied to the store, and SSO is shown with it. The tests then forget
 * the account in two ways, and look at MicrosoftSSO and SSOCard by themselves.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../../styles/app.css';
import { myNS } from '../../namespace';
import { sso } from '../../pages/sign-in/sso';
import { sampleCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { showScreen } from '../../testing/show-screen';
import { ENVIRONMENT_APP, setEnvironment } from '../../ui/adapters/adapter';
import { instantiateAppAdapters } from '../adapters';
import { useNSStore } from '../stores/useNSStore';
import { MicrosoftSSO } from './MicrosoftSSO';
import { SSO } from './SSO';
import { SSOCard } from './SSOCard';

/**
 * Shared by the tests, so beforeEach clears its calls; otherwise toHaveBeenCalledOnce would count
 * those of earlier tests.
 */
const forget = vi.fn();
/**
 * A locator searches when it is used, so it can be made before anything is on the screen.
 */
const other = page.getByRole('button', { name: 'Sign In With Microsoft' });

freshDevice();
setEnvironment(ENVIRONMENT_APP);
instantiateAppAdapters();

beforeEach(async () => {
  forget.mockClear();
  await sampleCompany();
  const account = {
    company: 'copperline',
    username: 'ravi',
    password: 'copper',
    hasPassword: true,
  };
  const provider = { ssoLogin: true, ssoToken: 'sso-ravi', signOnType: 'Microsoft' };
  // The settings come before the copy to the store, because SSO picks the remembered account by
  // the store and not by initialValue.
  Object.assign(myNS.settings, account, provider);
  useNSStore.getState().setSettingsFromNS();
  const details = { company: 'copperline', username: 'ravi', password: '*********' };
  const initialValue = { ...details, remember: true, autoSignOn: true, ssoLogin: true };
  showScreen(<SSO initialValue={{ ...initialValue, signOnType: 'Microsoft' }} onForget={forget} />);
});

const isForgotten = async (): Promise<void> => {
  await expect.element(other).toBeVisible();
  // The callback follows a promise, so it may come a moment later than the change on the screen.
  await vi.waitFor(() => expect(forget).toHaveBeenCalledOnce());
  const nothing = { company: '', username: '', password: '', ssoToken: '', signOnType: '' };
  expect(myNS.settings).toMatchObject(nothing);
};

test('a remembered account goes with all that belongs to it', async () => {
  await expect.element(page.getByText('ravi')).toBeVisible();
  await page.getByRole('button', { name: 'Remove' }).click();
  await isForgotten();
});

// Here handleLogin ends with ssoLogin off and the submit handler reports it, whereas Remove goes
// through logout.
test('so it does when its worker leaves a step that the company asks for', async () => {
  await page.getByRole('button', { name: 'Login' }).click();
  await expect.element(page.getByText('Verification code required')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await isForgotten();
});

test('a login code that a keyboard has completed with a blank is the same', async () => {
  const signIn = vi.spyOn(sso, 'handleMicrosoftSignIn').mockResolvedValue();
  showScreen(<MicrosoftSSO initialValue="copperline " onSuccess={forget} onCancel={forget} />);
  await page.getByRole('button', { name: 'Continue' }).click();
  expect(signIn).toHaveBeenCalledExactlyOnceWith('copperline', false, forget);
});

test('an account names its provider, unless the symbol does', async () => {
  showScreen(<SSOCard username="mia" provider="Northgate" onClose={null} />);
  await expect.element(page.getByText('mia (Northgate)')).toBeVisible();
  // The one button belongs to the card from beforeEach; with null, the card added here has none.
  expect(page.getByRole('button', { name: 'Remove' }).elements()).toHaveLength(1);
});
