/*
 * Taps a button whose list waits for a promise, and lets the test decide when that promise
 * resolves. The popup opens once, or not at all when another page was opened first.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openPopup, openPopups, pages, toShow } from '.';

afterEach(() => {
  for (const popup of openPopups()) popup.close();
});

/** A button that opens a list as soon as it has been read, and what ends the reading. */
function listButton(): () => void {
  let read = (): void => {};
  const { element } = pages.open('jobnew', '<div class="page"><button>Customer</button></div>');
  element.querySelector('button')?.addEventListener('click', async () => {
    await toShow(new Promise<void>((resolve) => (read = resolve)));
    openPopup('<div class="popup">Clients</div>');
  });
  // `read` becomes the resolver at the click, so it is looked up when called; returning `read`
  // itself would give the empty function.
  return () => read();
}

test('a list that takes a moment opens once, however often people tap', async () => {
  const finish = listButton();
  const button = page.getByRole('button', { name: 'Customer' });
  await button.click();
  await button.click({ force: true });
  finish();
  await expect.poll(openPopups).toHaveLength(1);
  expect(document.querySelector('.preloader')).toBeNull();
});

test('it stays closed when people have gone elsewhere', async () => {
  const finish = listButton();
  await page.getByRole('button', { name: 'Customer' }).click();
  pages.open('joblist', '<div class="page"></div>');
  finish();
  // The preloader goes when the wait is over; before that, having no popup would prove nothing.
  await vi.waitFor(() => expect(document.querySelector('.preloader')).toBeNull());
  expect(openPopups()).toEqual([]);
});
