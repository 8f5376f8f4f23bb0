/*
 * Drives the syncbar as a synchronisation would, setting totals and counts, and reads the strip
 * and the popup from the page. The bar, the popup and the areas are shared by the whole module, so
 * each test starts by closing, hiding and resetting them.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { syncbar } from './syncbar';

beforeEach(() => {
  syncbar.closeModal();
  syncbar.hide();
  syncbar.resetState();
});

const bars = (): HTMLElement[] => [...document.querySelectorAll<HTMLElement>('#sync_progressbar')];
/**
 * Frame callbacks run in the order they were requested, so this one comes after the redraw that a
 * change has already asked for.
 */
const drawn = (): Promise<unknown> => new Promise((resolve) => requestAnimationFrame(resolve));
/** Nothing while the bar only says that something goes on. */
const percentageNow = async (): Promise<string | null | undefined> => {
  await drawn();
  return bars()[0]?.ariaValueNow;
};
const text = (id: string): string | undefined => document.getElementById(id)?.textContent.trim();

test('the bar tells how far it is once all totals are known', async () => {
  syncbar.show();
  syncbar.show();
  expect(bars()).toHaveLength(1);
  syncbar.setMaxForms(10);
  syncbar.setMaxJobs(0);
  syncbar.setMaxResources(4);
  syncbar.setSyncedForms(5);
  expect(await percentageNow()).toBe(null);
  syncbar.setMaxDatabases(2);
  // 5 of 10 + 0 + 4 + 2 = 16 items are done, which is 31.25% and shows as 31.
  expect(await percentageNow()).toBe('31');
  // 99 is more than all 16 items together; the bar stops at 100.
  syncbar.setSyncedForms(99);
  expect(await percentageNow()).toBe('100');
  syncbar.resetState();
  syncbar.setMaxForms(10);
  expect(await percentageNow()).toBe(null);
  syncbar.hide();
  expect(bars()).toEqual([]);
});

test('a tap on the bar shows how far each part is, in the words of the company', async () => {
  syncbar.setMaxForms(12);
  syncbar.setSyncedForms(3);
  syncbar.setFormTitle('Syncing (#7) Pump <b>check</b>');
  syncbar.show();
  bars()[0]?.click();
  expect(syncbar.isModalOpen()).toBe(true);
  expect(text('progress-form')).toBe('25%');
  expect(text('progress-form-footer')).toBe('Syncing (#7) Pump <b>check</b>');
  expect([text('progress-job'), text('progress-job-footer')]).toEqual(['0%', 'Checking...']);
  // A total of 0 means there is nothing to bring, so the area goes from 'Checking...' straight to
  // 100%.
  syncbar.setMaxJobs(0);
  await vi.waitFor(() => expect(text('progress-job')).toBe('100%'));

  syncbar.setSyncedDatabaseCurrent(29, 100, 'Parts <i>');
  await drawn();
  expect(text('progress-database-footer')).toBe('Syncing Parts <i> (29%)');
  syncbar.setSyncedForms(6);
  await vi.waitFor(() => expect(text('progress-form')).toBe('50%'));
  const ring = document.getElementById('progress-form-circle') as Element;
  // At 6 of 12 forms the offset is 100 - 50 = 50.
  await vi.waitFor(() => expect(getComputedStyle(ring).strokeDashoffset).toBe('50px'));

  syncbar.closeModal();
  expect(syncbar.isModalOpen()).toBe(false);
  expect(bars()).toHaveLength(1);
});
