/*
 * Runs addColour for one company after another on the same page and checks the page's colour and
 * the arrow file in that company's folder.
 */
import { beforeAll, expect, it } from 'vitest';
import { dataFiles, inFolder } from '../api/file-tree/data-files';
import { myNS } from '../namespace';
import { freshDevice } from '../testing/device';
import { addColour } from './company-colour';

beforeAll(freshDevice);

// The number 12345 becomes '#012345' by padding. The refused colours follow accepted ones, so an
// empty property shows that the earlier style is gone.
it.each([
  [31, '1a2b3c', '#1a2b3c'],
  [32, 'a2b3c', '#0a2b3c'],
  [35, 12345, '#012345'],
  [36, 80, '#000080'],
  [33, '', undefined],
  [34, '1a2b3c"/><script>', undefined],
])('company %i with "%s": %s', async (companyID, colour, fill) => {
  myNS.session.companyID = companyID;
  await addColour(colour);

  const arrow = inFolder(`r${companyID}`, 'generated.down.svg');
  const shown = getComputedStyle(document.documentElement).getPropertyValue('--company-colour');
  expect(shown).toBe(fill ?? '');
  expect(await dataFiles.kind(arrow)).toBe(fill && 'file');
  if (fill) expect(await (await dataFiles.read(arrow)).text()).toContain(`fill:${fill}`);
});
