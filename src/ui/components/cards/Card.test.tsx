/*
 * Plays through one card in a real browser page, with its checkbox, fold button, right action and
 * menu all switched on.
 */
import Edit from '@mui/icons-material/EditOutlined';
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { showScreen } from '../../../testing/show-screen';
import { Card } from './Card';

test('a card unfolds, is ticked without a tap on what lies behind, and has a menu', async () => {
  const [onSelect, onCardTap, onEdit, onArchive] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];
  showScreen(
    <Card
      title="Site visit"
      collapsible
      defaultExpanded={false}
      selectable
      onSelect={onSelect}
      onClick={onCardTap}
      rightActions={[{ label: 'Edit', icon: Edit, onClick: onEdit }]}
      menuActions={[{ label: 'Archive', icon: Edit, onClick: onArchive }]}
    >
      Two pumps
    </Card>,
  );
  // The card has a tap handler of its own, so this fails if the checkbox lets its click bubble up.
  await page.getByRole('checkbox').click();
  expect(onSelect).toHaveBeenCalledWith(true, expect.anything());
  expect(onCardTap).not.toHaveBeenCalled();

  // A folded card doesn't render its content at all, so the text is absent rather than hidden.
  await expect.element(page.getByText('Two pumps')).not.toBeInTheDocument();
  const names = page.getByRole('button').elements();
  // The fold button comes before the caller's actions and the menu last. Edit and Expand get their
  // names from their tooltips.
  expect(names.map((button) => button.ariaLabel)).toEqual(['Expand', 'Edit', 'More']);
  await page.getByRole('button', { name: 'Expand' }).click();
  await expect.element(page.getByText('Two pumps')).toBeVisible();

  await page.getByRole('button', { name: 'Edit' }).click();
  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('menuitem', { name: 'Archive' }).click();
  expect([onEdit, onArchive].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
  // Choosing an entry also closes the menu.
  await expect.element(page.getByRole('menuitem')).not.toBeInTheDocument();
});
