/*
 * Checks the two panes on either side of the width from which both are shown.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { showScreen } from '../../testing/show-screen';
import { TwoUpLayout } from './TwoUpLayout';

test('a narrow screen shows the active pane, a wide one both', async () => {
  const left = page.getByRole('button', { name: 'Left' });
  const right = page.getByRole('button', { name: 'Right' });
  // MUI's default `md` breakpoint is 900px, so 800 is narrow and 1000 is wide.
  await page.viewport(800, 600);
  showScreen(
    <TwoUpLayout
      rightActive
      left={<button type="button">Left</button>}
      right={<button type="button">Right</button>}
    />,
  );
  await expect.element(right).toBeInViewport();
  // Queries by role skip hidden elements, so the hidden pane is sought by its text.
  await expect.element(page.getByText('Left')).not.toBeVisible();
  await page.viewport(1000, 600);
  await expect.element(left).toBeInViewport();
  await expect.element(right).toBeInViewport();
  await page.viewport(412, 860);
});
