/*
 * Runs the dialogs in a real browser page and checks both the answers and what is left in the
 * document. A call puts its dialog up before it first waits, so a test can press buttons at once
 * and await the promise afterwards.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { dialogs } from './dialogs';

const open = (): HTMLDialogElement[] => [...document.querySelectorAll('dialog')];
const pressBack = (): boolean => document.dispatchEvent(new Event('backbutton'));

afterEach(() => {
  // Closing also settles answers that a test left pending, as the one on markup does.
  for (const dialog of open()) dialog.close();
});

test('confirm tells which button was pressed, and 0 when it is dismissed', async () => {
  const answer = dialogs.confirm('Replace existing data?', 'Changing data', 'Replace,Add');
  // The second button has index 1, and answers count from 1: "Add" gives 2.
  open()[0]?.querySelectorAll('button')[1]?.click();
  expect(await answer).toBe(2);

  const dismissed = dialogs.confirm('Sure?');
  await userEvent.keyboard('{Escape}');
  expect(await dismissed).toBe(0);
  expect(open()).toEqual([]);
});

test('what stands on screen is neither said nor asked a second time', async () => {
  const questions = [dialogs.confirm('Delete it?'), dialogs.confirm('Delete it?')];
  const messages = [dialogs.alert('Deleted.'), dialogs.alert('Deleted.')];
  // One question and one message: each repeat found its own text standing.
  expect(open()).toHaveLength(2);
  expect(await questions[1]).toBe(0);
  for (const dialog of open()) dialog.querySelector('button')?.click();
  expect(await questions[0]).toBe(1);
  await Promise.all(messages);
  // A press resolves the answer before the close event removes the element, so this has to poll.
  await expect.poll(open).toEqual([]);
});

test('a message is text, never markup', async () => {
  void dialogs.alert('<img src=x onerror=alert(1)>', '<b>Error</b>');
  expect(open()[0]?.textContent).toContain('<img src=x onerror=alert(1)>');
  expect(open()[0]?.querySelector('img, b')).toBeNull();
});

test('the back control and touches stay with the topmost dialog', async () => {
  const page = vi.fn();
  document.addEventListener('backbutton', page);
  document.addEventListener('click', page);
  const below = dialogs.confirm('First');
  const above = dialogs.confirm('Second');

  pressBack();
  expect(await above).toBe(0);
  expect(open().map((dialog) => dialog.textContent)).toEqual([expect.stringContaining('First')]);
  open()[0]?.querySelector('button')?.click();
  expect(await below).toBe(1);
  expect(page).not.toHaveBeenCalled();

  // With no modal dialog left, the event passes through to the page.
  pressBack();
  expect(page).toHaveBeenCalledOnce();
  document.removeEventListener('backbutton', page);
  document.removeEventListener('click', page);
});
