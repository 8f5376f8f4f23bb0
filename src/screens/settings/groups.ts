import { isOn } from '../../core/values';

export type Fields = Record<string, unknown>;

/** A setting's stored key, and what it is without a value. That tells too how it is read. */
type Setting = readonly [key: string, otherwise: boolean | number | string];

/** The settings under the names that the screens use, in the order in which they are written. */
const groups = {
  general: {
    timeFormat: ['timeFormat', 12],
    useGPS: ['satellite', false],
    autoSyncForms: ['autosync', true],
    showNonPrimaryContacts: ['showNonPrimaryContacts', false],
    showBackedUp: ['showBackedup', false],
  },
  photos: {
    quality: ['photoQuality', 70],
    width: ['resizeWidth', 1600],
    height: ['resizeHeight', 1200],
    showLibrary: ['showPhotoLibrary', false],
  },
  jobs: { showQueued: ['showTaxiInAll', true] },

  // The company's own. Invoices and quotes have a `quoteNum` and a `quoteUnit` each.
  invoices: {
    convertOnCreate: ['invoiceJobs', false],
    convertOnComplete: ['invoiceJobCompleted', false],
    sendDraftToXero: ['invoiceDrafts', false],
    xeroDefaultStatus: ['invoiceStatus', 'APPROVED'],
    includeRemittanceAdvice: ['invoicePaymentAdvice', false],
    defaultPaymentTermsValue: ['quoteNum', '14'],
    defaultPaymentTermsPeriod: ['quoteUnit', 'Days'],
    prefix: ['invoicePrefix', 'INV-'],
    sequencingNumber: ['nextInvoiceNumber', ''],
    terms: ['invoiceList', ''],
  },
  purchases: {
    prefix: ['purchasePrefix', 'PO-'],
    sequencingNumber: ['nextPurchaseNumber', ''],
    termsAndConditions: ['purchaseTerms', ''],
  },
  quotes: {
    defaultTitle: ['quoteTitle', ''],
    defaultSummary: ['quoteSummary', ''],
    expiryNumber: ['quoteNum', 14],
    expiryPeriod: ['quoteUnit', 'Days'],
    prefix: ['quotePrefix', 'QU-'],
    sequencingNumber: ['nextQuoteNumber', ''],
    termsAndConditions: ['quoteTC', ''],
  },
} satisfies Record<string, Record<string, Setting>>;

type GroupName = keyof typeof groups;
export type CompanyGroup = 'invoices' | 'purchases' | 'quotes';

export const truthyToBoolean = isOn;

export const booleanToInt = (value: unknown): 0 | 1 => (value ? 1 : 0);

/** The stored key of "group.field", or the keys of a whole group. A name that isn't known comes back. */
export function resolver(friendlyKey: string): string | Record<string, string> {
  const [group = '', ...fields] = friendlyKey.split('.');
  if (!isGroup(group)) return friendlyKey;
  const keys = mapValues(settingsOf(group), ([key]) => key);
  const [field, ...rest] = fields;
  if (field === undefined) return keys;
  return Object.hasOwn(keys, field) && rest.length === 0 ? (keys[field] as string) : friendlyKey;
}

const isGroup = (name: string): name is GroupName => Object.hasOwn(groups, name);

const settingsOf = (group: GroupName): Record<string, Setting> => groups[group];

/** A group as screens show it, out of a record under the stored keys. */
export const groupFrom = (group: GroupName, stored: object): Fields =>
  mapValues(settingsOf(group), ([key, otherwise]) => {
    const value: unknown = Reflect.get(stored, key) ?? otherwise;
    if (typeof otherwise === 'boolean') return truthyToBoolean(value);
    return typeof otherwise === 'number' ? Number(value) : value;
  });

/** The same back under the stored keys, all fields in their order; those without a value are left out. */
export const toStore = (group: GroupName, values: Fields): Fields =>
  Object.fromEntries(
    Object.entries(settingsOf(group))
      .map(([field, [key]]) => [key, values[field]] as const)
      .filter(([, value]) => value !== undefined)
      .map(([key, value]) => [key, typeof value === 'boolean' ? booleanToInt(value) : value]),
  );

const mapValues = <Value, Result>(
  record: Record<string, Value>,
  change: (value: Value) => Result,
): Record<string, Result> =>
  Object.fromEntries(Object.entries(record).map(([name, value]) => [name, change(value)]));
