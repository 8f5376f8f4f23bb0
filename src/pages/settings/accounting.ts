/** Connects the company's invoicing to its accounting software. */
import {
  accountingConnection,
  showConnection,
} from '../../api/network/catalogue/accounting-connection';
import { errorAlert } from '../../api/network/catalogue/notices';
import { find, on, selectOrAddValue } from '../../page-kit';

const CREATE_PROFILE = 'create_profile';

interface Lists {
  platform: HTMLSelectElement;
  /** Never shown: it tells whether the server knows the platform already. */
  profile: HTMLSelectElement;
}

/** What the server handed out for the connection that is being made. */
export const connection = { salt: '' };

/** The lists of the tab on show. */
let lists: Lists;

export function followAccounting(tab: HTMLElement, { auth }: { auth?: string }): void {
  lists = {
    platform: find(tab, '[name="platform"]') as HTMLSelectElement,
    profile: find(tab, '[name="profile"]') as HTMLSelectElement,
  };
  if (auth) selectOrAddValue(lists.platform, platformNamed(auth));
  on(tab, 'change', '[name="platform"]', invoiceSelectPlatform);
  on(tab, 'change', '[name="profile"]', invoiceAuthProfile);
}

/** The server may spell it another way. */
const platformNamed = (name: string): string =>
  [...lists.platform.options].find(({ value }) => value.toLowerCase() === name.toLowerCase())
    ?.value ?? name;

export async function invoiceSelectPlatform(): Promise<void> {
  const { platform, profile } = lists;
  const picked = platform.value;
  profile.replaceChildren(new Option('Select', '0'));
  if (picked === '-' || picked === '0') return;
  profile.add(new Option('Create Profile', CREATE_PROFILE));
  const reply = await accountingConnection.authProfile.promise(picked).catch(errorAlert);
  // Somebody may have picked another one meanwhile.
  if (!reply || platform.value !== picked) return;
  connection.salt = reply.salt;
  profile.value = CREATE_PROFILE;
  for (const [key, { title }] of Object.entries(reply.entries ?? {})) {
    profile.add(new Option(title, key, true, true));
  }
  await invoiceAuthProfile();
}

/** A platform without a profile is connected on a page of its own. */
export async function invoiceAuthProfile(): Promise<void> {
  const { platform, profile } = lists;
  if (profile.value !== CREATE_PROFILE) return;
  const asked = accountingConnection.authGetURL.promise(platform.value, connection.salt);
  const reply = await asked.catch(errorAlert);
  if (reply) await showConnection(reply.url, platform.value);
}
