/*
 * Reads and writes settings in groups. The device's groups are taken from the shared settings at
 * once, while each company group is a function that sends its command when called. An update puts
 * the device's groups in the store and then saves them.
 */
import { errorAlert, failureText } from '../../api/network/catalogue/notices';
import { settingsCommands } from '../../api/network/catalogue/settings';
import { settingsSave } from '../../api/settings';
import { isOn } from '../../core/values';
import { myNS, quillavenState } from '../../namespace';
import type { AppSettingsAdapter } from '../../ui/adapters/types';
import { type CompanyGroup, type Fields, groupFrom, toStore } from '../settings/groups';
import { useNSStore } from '../stores/useNSStore';

/** The app's settings in the groups of the settings screens. */
export const appSettings: AppSettingsAdapter = {
  async read() {
    return {
      general: groupFrom('general', myNS.settings),
      photos: groupFrom('photos', myNS.settings),
      jobs: groupFrom('jobs', myNS.settings),
      async accountingSoftware() {
        const { auth } = await askCompany('getAuthentication');
        return { accountingSoftware: auth };
      },
      invoices: companyGroup('invoices'),
      purchases: companyGroup('purchases'),
      quotes: companyGroup('quotes'),
    };
  },

  /** Keeps what belongs to this device. The company's settings have commands of their own. */
  async update(newSettings) {
    for (const group of ['general', 'photos', 'jobs'] as const) {
      const values = newSettings[group];
      // A group left out of the new settings keeps its stored values.
      if (values) useNSStore.getState().updateSettings(toStore(group, values));
    }
    await settingsSave.promise();
  },
};

const commands = { invoices: 'getInvoice', purchases: 'getExpense', quotes: 'getQuote' } as const;

/**
 * `read` can use this although it stands below, because `read` runs only once the module has
 * loaded.
 */
const companyGroup = (group: CompanyGroup) => async (): Promise<Fields> =>
  groupFrom(group, await askCompany(commands[group]));

/** The worker has been told of a failure by the time the promise fails. */
async function askCompany(
  command: 'getAuthentication' | (typeof commands)[CompanyGroup],
): Promise<Fields> {
  // No command is sent and no alert shown here; the caller just gets a failed promise.
  if (isOn(quillavenState.offlineMode)) throw new Error('The app is in offline mode.');
  const reply: object = await settingsCommands[command].promise(false).catch((failure) => {
    errorAlert(failure);
    // Without this throw the failure would count as a reply, and `groupFrom` would receive
    // undefined.
    throw new Error(failureText(failure));
  });
  return reply as Fields;
}
