/*
 * Checks in a browser that LoginPage opens on the pane of the last used provider, and that the
 * button at the foot leads to the password pane and back.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import '../../styles/app.css';
import { showScreen } from '../../testing/show-screen';
import { LoginPage } from './LoginPage';

/**
 * The test adds ssoLogin and signOnType, since both decide which pane comes first.
 */
const details = { company: '', username: '', password: '', remember: true, autoSignOn: true };

test('a phone begins with the way in which the worker last signed in', async () => {
  showScreen(
    <LoginPage
      initialValue={{ ...details, ssoLogin: true, signOnType: 'Microsoft' }}
      loginForm={<p>By password</p>}
      ssoForm={<p>By Microsoft</p>}
    />,
  );
  await expect.element(page.getByText('By Microsoft')).toBeInViewport();
  await expect.element(page.getByText('By password')).not.toBeVisible();
  await page.getByRole('button', { name: 'Back to Email Login' }).click();
  await expect.element(page.getByText('By password')).toBeInViewport();
  await page.getByRole('button', { name: 'Other Sign In Methods' }).click();
  await expect.element(page.getByText('By Microsoft')).toBeInViewport();
});
