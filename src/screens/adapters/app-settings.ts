import { errorAlert, failureText } from '../../api/network/catalogue/notices';
import { settings } from '../../api/network/catalogue/settings';
import { settingsSave } from '../../api/settings';
import { isOn } from '../../core/values';
import { myNS, quillavenState } from '../../namespace';
import type { Settings } from '../../records';
import type { AppSettingsAdapter, GroupedSettings } from '../../ui/adapters/types';
import { useNSStore } from '../stores/useNSStore';

type Fields = Record<string, unknown>;
type Reader = (value: unknown) => unknown;
type DeviceGroup = 'general' | 'photos' | 'jobs';

/** The settings of this device: where each is kept, and how it is read. */
const onDevice: Record<DeviceGroup, Record<string, [key: keyof Settings, read: Reader]>> = {
  general: {
    timeFormat: ['timeFormat', Number],
    useGPS: ['satellite', isOn],
    showBackedUp: ['showBackedup', isOn],
    autoSyncForms: ['autosync', isOn],
    showNonPrimaryContacts: ['showNonPrimaryContacts', isOn],
  },
  photos: {
    quality: ['photoQuality', Number],
    width: ['resizeWidth', Number],
    height: ['resizeHeight', Number],
    showLibrary: ['showPhotoLibrary', isOn],
  },
  jobs: { showQueued: ['showTaxiInAll', isOn] },
};

/** A setting of the company: its name in the reply, what it is without one, and how it is read. */
type CompanySetting = [key: string, otherwise: unknown, read?: Reader];

const invoices: Record<string, CompanySetting> = {
  convertOnCreate: ['invoiceJobs', false, isOn],
  convertOnComplete: ['invoiceJobCompleted', false, isOn],
  sendDraftToXero: ['invoiceDrafts', false, isOn],
  xeroDefaultStatus: ['invoiceStatus', 'APPROVED'],
  includeRemittanceAdvice: ['invoicePaymentAdvice', false, isOn],
  defaultPaymentTermsValue: ['quoteNum', '14'],
  defaultPaymentTermsPeriod: ['quoteUnit', 'Days'],
  prefix: ['invoicePrefix', 'INV-'],
  sequencingNumber: ['nextInvoiceNumber', ''],
  terms: ['invoiceList', ''],
};

const purchases: Record<string, CompanySetting> = {
  prefix: ['purchasePrefix', 'PO-'],
  sequencingNumber: ['nextPurchaseNumber', ''],
  termsAndConditions: ['purchaseTerms', ''],
};

const quotes: Record<string, CompanySetting> = {
  defaultTitle: ['quoteTitle', ''],
  defaultSummary: ['quoteSummary', ''],
  expiryNumber: ['quoteNum', 14, Number],
  expiryPeriod: ['quoteUnit', 'Days'],
  prefix: ['quotePrefix', 'QU-'],
  sequencingNumber: ['nextQuoteNumber', ''],
  termsAndConditions: ['quoteTC', ''],
};

/** The app's settings in the groups of the settings screens. */
export const appSettings: AppSettingsAdapter = {
  async read() {
    return {
      general: readGroup('general'),
      photos: readGroup('photos'),
      jobs: readGroup('jobs'),
      accountingSoftware: askCompany('getAuthentication', {
        accountingSoftware: ['auth', undefined],
      }),
      invoices: askCompany('getInvoice', invoices),
      purchases: askCompany('getExpense', purchases),
      quotes: askCompany('getQuote', quotes),
    };
  },

  /** Keeps what belongs to this device. The company's settings have commands of their own. */
  async update(groups) {
    for (const group of ['general', 'photos', 'jobs'] as const) writeGroup(group, groups);
    await new Promise<void>(settingsSave);
  },
};

const readGroup = (group: DeviceGroup): Fields =>
  mapValues(onDevice[group], ([key, read]) => read(myNS.settings[key]));

function writeGroup(group: DeviceGroup, { [group]: values }: GroupedSettings): void {
  const { updateSettings } = useNSStore.getState();
  for (const [name, [key]] of Object.entries(onDevice[group])) {
    if (name in values) updateSettings({ [key]: Number(values[name]) });
  }
}

/** The worker has been told of a failure by the time the promise fails. */
function askCompany(
  command: 'getAuthentication' | 'getInvoice' | 'getExpense' | 'getQuote',
  wanted: Record<string, CompanySetting>,
): () => Promise<Fields> {
  return async () => {
    if (isOn(quillavenState.offlineMode)) throw new Error('The app is in offline mode.');
    const reply: object = await settings[command].promise(false).catch((failure) => {
      errorAlert(failure);
      throw new Error(failureText(failure));
    });
    const values = reply as Fields;
    return mapValues(wanted, ([key, otherwise, read = same]) => read(values[key] ?? otherwise));
  };
}

const same: Reader = (value) => value;

const mapValues = <Value>(
  record: Record<string, Value>,
  change: (value: Value) => unknown,
): Fields =>
  Object.fromEntries(Object.entries(record).map(([name, value]) => [name, change(value)]));
