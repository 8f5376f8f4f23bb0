/*
 * Runs the drawers in a real browser page and checks their layers, their closing, the page title
 * and the back press. The tests call the functions of useDrawer directly and then wait for the
 * page to follow, as drawers come and go over time.
 */
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { showHook } from '../../../testing/show-screen';
import { useDrawer } from './DrawerProvider';

/**
 * The layers as the browser computes them, in the order of the elements in the portal; an empty
 * list means that no drawer is left in the page.
 */
const layers = (): string[] =>
  [...document.querySelectorAll('#drawer-portal > *')].map(
    (layer) => getComputedStyle(layer).zIndex,
  );

test('drawers lie above each other, and each one closed takes itself away', async () => {
  // The functions are taken once and used to the end, so they must go on working after the stack
  // has changed.
  const { current } = await showHook(useDrawer);
  const onAfterClose = vi.fn();
  current.openDrawer(<p>First</p>, { onAfterClose });
  current.openDrawer(<p>Second</p>, { zIndexAddition: 50, onAfterClose });
  await expect.element(page.getByText('Second')).toBeVisible();
  // The second lies 51 above the first: 50 from its zIndexAddition and one for its place in the
  // stack.
  expect(layers()).toEqual(['1002', '1053']);

  current.closeDrawer();
  // Opened right after the close, without waiting for Second to leave the page. The removal must
  // hit Second alone and spare the newcomer that has just been put on the stack.
  current.openDrawer(<p>Third</p>);
  await expect.element(page.getByText('Second')).not.toBeInTheDocument();
  await expect.element(page.getByText('Third')).toBeVisible();
  await expect.element(page.getByText('First')).toBeInTheDocument();

  current.closeDrawer();
  current.closeDrawer();
  await vi.waitUntil(() => layers().length === 0);
  // Three drawers were closed, but Third was opened without the callback, so two calls are right.
  expect(onAfterClose).toHaveBeenCalledTimes(2);
});

test("a tap beside the drawers closes the upper one, and the page's title comes back", async () => {
  // Widens the page so that the point tapped below, 100 from the left, lies beside the drawers and
  // not on one.
  await page.viewport(1024, 860);
  document.title = 'Jobs';
  const { current } = await showHook(useDrawer);
  current.openDrawer(<p>Client</p>, { pageTitle: 'Client 7' });
  current.openDrawer(<p>Note</p>);
  await expect.element(page.getByText('Note')).toBeVisible();
  // Note has no title of its own, so the one that Client set stays.
  expect(document.title).toBe('Client 7');
  // Goes to whatever lies uppermost at that point, and must bubble to reach handlers further up.
  document.elementFromPoint(100, 400)?.dispatchEvent(new MouseEvent('click', { bubbles: true }));
  await expect.element(page.getByText('Note')).not.toBeInTheDocument();
  await expect.element(page.getByText('Client')).toBeVisible();
  expect(document.title).toBe('Jobs');
  await page.viewport(412, 860);
});

test('a back press closes the upper drawer, and reaches the page once there is none', async () => {
  const { current } = await showHook(useDrawer);
  const leavePage = vi.fn();
  // Plays the part of the page's own back handling, and is registered before any drawer opens. The
  // drawer must still get the press first.
  document.addEventListener('backbutton', leavePage);
  const goBack = (): unknown => document.dispatchEvent(new Event('backbutton'));
  current.openDrawer(<p>Client</p>);
  await expect.element(page.getByText('Client')).toBeVisible();
  goBack();
  await expect.element(page.getByText('Client')).not.toBeInTheDocument();
  expect(leavePage).not.toHaveBeenCalled();
  // With the drawer closed, nothing holds the second press back.
  goBack();
  expect(leavePage).toHaveBeenCalledOnce();
  document.removeEventListener('backbutton', leavePage);
});

test('a menu opens above its drawer, however high that lies', async () => {
  const { current } = await showHook(useDrawer);
  const choice = (
    <TextField select label="Type" defaultValue="3">
      <MenuItem value="3">Portal User</MenuItem>
      <MenuItem value="4">Field Agent</MenuItem>
    </TextField>
  );
  // An extreme addition, which a menu on a fixed layer of ordinary height would not clear.
  current.openDrawer(choice, { zIndexAddition: 9_999_999 });
  await page.getByLabelText('Type').click();
  await page.getByRole('option', { name: 'Field Agent' }).click();
  // The select began with Portal User, so this text shows that the click on the option took
  // effect.
  await expect.element(page.getByText('Field Agent')).toBeVisible();
});
