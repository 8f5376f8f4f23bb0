/*
 * Draws two boundaries around a component that throws, one with a button and one with a fallback.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { showScreen } from '../../testing/show-screen';
import { ErrorBoundary } from './ErrorBoundary';

const Broken = (): never => {
  throw new Error('torn data');
};

test('a screen that fails while it is drawn leaves a way out', async () => {
  // React logs errors that a boundary catches; this keeps the expected ones out of the output.
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  showScreen(
    <>
      <ErrorBoundary recoverButton={<button type="button">Back to App</button>}>
        <Broken />
      </ErrorBoundary>
      <ErrorBoundary fallback="Nothing to see">
        <Broken />
      </ErrorBoundary>
    </>,
  );
  await expect.element(page.getByRole('button', { name: 'Back to App' })).toBeVisible();
  await expect.element(page.getByText('Nothing to see')).toBeVisible();
  // One message for two failures, as the fallback replaces it.
  expect(page.getByText('Something went wrong').elements()).toHaveLength(1);
  log.mockRestore();
});
