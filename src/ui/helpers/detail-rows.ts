import type { DetailRow, DetailRows } from '../adapters/types';

/** What a detail of a contact or location is, and what it is entered in. */
export interface DetailType {
  label: string;
  valueInputType: 'text' | 'tel' | 'url' | 'email' | 'date';
  valueLabel: string;
  /** Its `extra` counts: the country code of a phone number. */
  hasExtra: boolean;
  extraLabel?: string;
  /** What a new row begins with; ":getAreaCode" stands for the company's area code. */
  defaultExtra?: string;
  /** Rows keep it, but nobody can choose it. */
  hidden?: boolean;
}

const phoneNumber = {
  valueInputType: 'tel',
  valueLabel: 'Phone Number',
  hasExtra: true,
  extraLabel: 'Country Code',
} as const;

const ownPhoneNumber = { ...phoneNumber, defaultExtra: ':getAreaCode' } as const;
const address = { valueInputType: 'text', valueLabel: 'URL', hasExtra: false } as const;

/** The standard details. A row's `type` names one by its label, or is a name of the company's own. */
export const types: readonly DetailType[] = [
  { label: 'Home Phone', ...ownPhoneNumber },
  { label: 'Mobile', ...ownPhoneNumber },
  { label: 'Work Phone', ...ownPhoneNumber },
  { label: 'Email', valueInputType: 'text', valueLabel: 'Email Address', hasExtra: false },
  { label: 'Website', ...address, valueInputType: 'url' },
  { label: 'Facebook', ...address },
  { label: 'Twitter', ...address },
  { label: 'Linked-In', ...address },
  {
    label: 'QuickbooksID',
    valueInputType: 'text',
    valueLabel: 'QuickbooksID',
    hasExtra: false,
    hidden: true,
  },
];

/** What a detail of the company's own holds. A row's `datatype` names one by its label. */
export const dataTypes: readonly DetailType[] = [
  { label: 'Text', valueInputType: 'text', valueLabel: 'Value', hasExtra: false },
  { label: 'Email', valueInputType: 'email', valueLabel: 'Email Address', hasExtra: false },
  { label: 'Number', valueInputType: 'text', valueLabel: 'Value', hasExtra: false },
  { label: 'Date', valueInputType: 'date', valueLabel: 'Date', hasExtra: false },
  { label: 'Phone', ...phoneNumber },
  { label: 'Mobile', ...phoneNumber },
];

export const detailTypeOf = ({ type, datatype }: DetailRow): DetailType | undefined =>
  types.find(({ label }) => label === type) ?? dataTypes.find(({ label }) => label === datatype);

/** The server has false for an empty one, and would take the word back as a phone number. */
export const detailValueOf = ({ value }: DetailRow): unknown =>
  value === false ? '' : (value ?? '');

/** A row in a command. */
interface DetailEntry {
  id: 0;
  choice: string;
  extra: string;
  value: unknown;
  datatype: string;
}

/**
 * The rows as commands carry them, each under its place in the list: a row that isn't sent leaves a
 * gap. Rows under keys are as the server gave them and don't go back.
 */
export function generateCustomFieldsPayload(
  { custom }: { custom?: DetailRows },
  isSent: (entry: DetailEntry) => boolean = () => true,
): Record<number, DetailEntry> {
  const entries = Array.isArray(custom) ? custom.map(entryOf) : [];
  return Object.fromEntries([...entries.entries()].filter(([, entry]) => isSent(entry)));
}

const entryOf = (row: DetailRow): DetailEntry => ({
  id: 0,
  choice: row.type ?? '',
  extra: (detailTypeOf(row)?.hasExtra && row.extra) || '',
  value: detailValueOf(row),
  datatype: row.datatype ?? '',
});

/** What a search finds of the details: each text, with its country code or else a blank before it. */
export const searchTexts = (custom?: DetailRows | null): string[] =>
  Object.values(custom ?? {}).flatMap((row) =>
    typeof row?.value === 'string' ? [`${row.extra || ' '}${row.value}`] : [],
  );
