/*
 * Gives the settings screens their values and the functions that save them. Groups of the device
 * go through `appSettings` and are mirrored in the hook's state; company groups are turned into
 * their stored form and sent with a command. Both ways reject on failure, so that a page can keep
 * what was typed.
 */
import { useState } from 'react';
import { withReport } from '../../api/db/error-report';
import { errorAlert } from '../../api/network/catalogue/notices';
import { settingsCommands } from '../../api/network/catalogue/settings';
import type { GroupedSettings } from '../../ui/adapters/types';
import { useNotifications } from '../../ui/hooks/useNotifications';
import { appSettings } from '../adapters/app-settings';
import { type CompanyGroup, type Fields, toStore } from './groups';

type Save = (values: Fields) => Promise<void>;

interface AppSettings {
  /** Empty until `read` has run. */
  settings: Partial<GroupedSettings>;
  ready: true;
  read(): Promise<GroupedSettings>;
  /** Keeps groups of this device. Whoever saves has been told of a failure when the promise rejects. */
  update(newValue: Partial<GroupedSettings>): Promise<void>;
  updateInvoices: Save;
  updateQuotes: Save;
  updatePayments: Save;
}

/** What the settings screens show, and where they keep it: on this device or with the company. */
export function useAppSettings(): AppSettings {
  const [settings, setSettings] = useState<Partial<GroupedSettings>>({});
  const { onSavedSuccessfully } = useNotifications();

  // Wraps a company save: a failure is shown, and success is announced only once the command has
  // resolved.
  const saveWith =
    (save: Save): Save =>
    async (values) => {
      try {
        await save(values);
      } catch (failure) {
        errorAlert(failure);
        // Thrown on after the alert, or the caller would take the failed save for a good one.
        throw failure;
      }
      onSavedSuccessfully();
    };

  return {
    settings,
    ready: true,
    async read() {
      const read = await appSettings.read();
      setSettings(read);
      return read;
    },
    async update(newValue) {
      // The merge is shallow: a group in `newValue` replaces the whole group, so it has to come
      // with all its fields. The state changes before the write has finished.
      setSettings((before) => ({ ...before, ...newValue }));
      await withReport(appSettings.update(newValue));
    },
    updateInvoices: saveWith(async (values) => {
      await settingsCommands.saveInvoice.promise(payload('invoices', 'invoice', values), false);
    }),
    updateQuotes: saveWith(async (values) => {
      await settingsCommands.saveQuote.promise(payload('quotes', 'quote', values), false);
    }),
    updatePayments: saveWith(async (values) => {
      await settingsCommands.saveExpense.promise(payload('purchases', 'purchase', values), false);
    }),
  };
}

/**
 * Called inside the async saves, so what it throws becomes a rejection and is shown by `saveWith`.
 * `name` serves the message only, as in "Unable to save invoice settings."
 */
function payload(group: CompanyGroup, name: string, values: Fields): Fields {
  try {
    return toStore(group, values);
  } catch {
    throw new Error(`Unable to save ${name} settings.`);
  }
}
