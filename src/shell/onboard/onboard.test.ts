/*
 * Walks through the tour as people would, in a browser page: once forward by the button of each
 * slide, at two text sizes, and once by jumping to the last slide and leaving with "Skip".
 */
import { expect, it, onTestFinished } from 'vitest';
import { page } from 'vitest/browser';
import '../../styles/app.css';
import { onboard } from './onboard';

/**
 * A name given as a string matches part of a heading, so "Web Portal?" finds "What is the
 * Quillaven Web Portal?".
 */
const titles = ['Welcome to the World', 'Web Portal?', 'Companion App?', 'Getting Started'];

it.each([100, 200])('leads on to the sign-in page, with text at %i per cent', async (size) => {
  document.documentElement.style.fontSize = `${size}%`;
  // Runs after a failure too, so the larger text can't spill into the next test.
  onTestFinished(() => document.documentElement.removeAttribute('style'));
  onboard.init();
  for (const [index, title] of titles.entries()) {
    await expect.element(page.getByRole('heading', { name: title })).toBeInViewport({ ratio: 0.9 });
    const forward = ['Check it out', 'About The App', 'Get Started', 'Login here'][index] ?? '';
    const button = page.getByRole('button', { name: forward });
    await expect.element(button).toBeInViewport({ ratio: 0.9 });
    await button.click();
  }
  expect(document.getElementById('quillaven-onboard')).toBeNull();
});

it('can be looked through in any order and left at any time', async () => {
  onboard.init();
  await page.getByRole('navigation').getByRole('button', { name: 'Getting Started' }).click();
  const last = page.getByRole('heading', { name: 'Getting Started' });
  await expect.element(last).toBeInViewport({ ratio: 0.9 });
  await page.getByRole('button', { name: 'Skip' }).click();
  await expect.element(last).not.toBeInTheDocument();
});
