import type { Entry } from './entries.ts';
import type { SampleCompany } from './types.ts';

/** A document with the address from which the app downloads it. */
export const withAddress = (document: Entry, { address, data }: SampleCompany): Entry => ({
  ...document,
  url: `${address}file/company/${data.company.id}/${document.file}`,
});
