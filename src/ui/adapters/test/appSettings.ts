/*
 * Serves one fixed set of settings for the test environment. Reading gives a fresh copy each time,
 * and updating hands back what it was given without storing it.
 */
import type { Fields } from '../../host-page';

/** Every group is there at once, those of the company too. */
const settings = {
  general: { timeFormat: 'ampm', useGPS: false, showBackedUp: true, autoSyncForms: true },
  photos: { quality: 70, width: 1280, height: 900, showLibrary: true },
  jobs: { showQueued: true },
  accountingSoftware: { accountingSoftware: 'Xero' },
  invoices: {
    convertOnCreate: true,
    convertOnComplete: true,
    sendDraftToXero: true,
    xeroDefaultStatus: 'APPROVED',
    includeRemittanceAdvice: true,
    defaultPaymentTermsValue: '14',
    defaultPaymentTermsPeriod: 'weeks',
    prefix: 'INV-',
    sequencingNumber: '123',
    terms: 'This is a test',
  },
  purchases: { prefix: 'PO-', sequencingNumber: '456' },
  quotes: {
    defaultTitle: 'My Awesome Quote',
    defaultSummary: 'Example default quote summary',
    expiryNumber: 7,
    expiryPeriod: 'days',
    prefix: 'QU-',
    sequencingNumber: '789',
    termsAndConditions: 'Example terms and conditions',
  },
};

/** Keeps nothing: what is read is always the same. */
export default {
  // The deep copy protects the shared object. Without it, a caller that sets general.useGPS to
  // true on its result would change every later reading.
  read: async () => structuredClone(settings),
  update: async (newSettings: Fields) => newSettings,
};
