import { beforeAll, expect, test, vi } from 'vitest';
import { myNS } from '../namespace';
import { dialogs } from '../platform/dialogs';
import { sampleCompany } from '../testing/company';
import { freshDevice } from '../testing/device';
import { exists } from './file-tree/data-files';
import { resource } from './resource';

beforeAll(freshDevice);

test("a document comes into its company's folder, before the sign-in too", async () => {
  const { address } = await sampleCompany();
  const manual = {
    file: 'manuals/error-codes.pdf',
    url: `${address}file/company/4120/error-codes.pdf`,
  };
  myNS.settings.lastCompanyID = 7;
  await resource.download(manual);
  expect(await exists('r7', 'error-codes.pdf')).toBeDefined();
  myNS.session.companyID = 4120;
  await resource.download(manual);
  expect(await exists('r4120', 'error-codes.pdf')).toBeDefined();
});

test('a document without a file name is a matter for the office', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await expect(
    resource.download({ file: 'manuals/', url: 'http://none.example/' }),
  ).rejects.toThrow();
  expect(alert).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('re-upload'), 'Error');
});
