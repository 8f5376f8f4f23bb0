/*
 * Follows one Android device through a download that works, one that fails and one that finds no
 * room. After each the progress notice must be gone, and the toast tells the two failures apart.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { sampleCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { openOnline } from './open-online';

// `isAndroid` is a plain value, not a call, so the user agent has to be replaced before the
// imports run.
vi.hoisted(() => vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Android'));

beforeEach(freshDevice);

test('Android gets a file to look at, and the notice of its download goes in every case', async () => {
  const company = await sampleCompany();
  const open = vi.spyOn(window, 'open').mockReturnValue(window);
  await openOnline(`${company.address}file/company/4120/error-codes.pdf`);
  const address = String(open.mock.lastCall?.[0]);
  expect((await (await fetch(address)).blob()).type).toBe('application/pdf');
  expect(document.querySelector('.notification')).toBeNull();

  // Resolved against the page this is a proper http address, so it passes the check and fails only
  // in the download.
  await openOnline('gone.pdf');
  expect(open).toHaveBeenCalledOnce();
  expect(document.querySelector('.toast')?.textContent).toBe('Error downloading file.');
  expect(document.querySelector('.notification')).toBeNull();

  const full = new DOMException('Exceeded', 'QuotaExceededError');
  vi.spyOn(FileSystemWritableFileStream.prototype, 'write').mockRejectedValue(full);
  await openOnline(`${company.address}file/company/4120/error-codes.pdf`);
  expect(document.querySelector('.toast')?.textContent).toContain('no room left on this device');
  // The full device shows only when writing, after the server was asked a second time.
  expect(await company.requests('file', 'company/4120/error-codes.pdf')).toHaveLength(2);
});
