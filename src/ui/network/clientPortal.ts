import type {
  ChangeReply,
  ClientPortalAccessAdapter,
  ClientPortalSettings,
} from '../adapters/types';
import type { Fields } from '../host-page';
import { accepted } from './accepted';
import { refuseOffLine } from './company-server';
import { post } from './http-client';
import { createGlobalPayload } from './payloads';

const command = <Reply = ChangeReply>(name: string, fields: Fields): Promise<Reply> =>
  post('/', createGlobalPayload('clientportal/invite', name, fields));

export const clientPortal: ClientPortalAccessAdapter = {
  create: ({ clientID, contactIDs }) => command('create', { global: true, clientID, contactIDs }),
  email: ({ clientID, contactID, email }) =>
    command('email', { global: true, clientID, contactID, email }),
  bulkSend: ({ clientID, contactIDs }) =>
    command('bulkSend', { global: true, clientID, contactIDs }),
  revoke: ({ clientID, contactIDs }) => command('revoke', { global: true, clientID, contactIDs }),
  listAccess: ({ clientID = 0, contactID = 0 } = {}) =>
    command('listAccess', { clientID, contactID }),
  listInviteTokens: ({ clientID = 0, contactID = 0 } = {}) =>
    command('listInviteTokens', { global: true, clientID, contactID }),
  saveClient: ({ clientID = 0, data = {} }) =>
    command('saveClientSettings', { global: true, clientID, data }),

  async loadClient({ clientID = 0 }) {
    const reply = await command<{ data?: ClientPortalSettings }>('loadClientSettings', {
      global: true,
      clientID,
    });
    return convertStringBooleans(accepted(reply).data);
  },

  /** From the page's own address: the portal is set up on the company's pages. */
  async getCompanySettings() {
    const body = new FormData();
    for (const [name, value] of [
      ['post', 'load'],
      ['type', 'clientportal'],
      ['_ajax', 'true'],
    ] as const)
      body.append(name, value);
    try {
      refuseOffLine();
      const response = await fetch('/setting/clientportal/', { method: 'POST', body });
      return accepted(await response.json()).data;
    } catch (error) {
      console.error(error);
    }
  },

  loginAsClient: ({ clientID = 0 }) => command('loginAsClient', { global: true, clientID }),
};

/** The server has "true" and "false" at any depth. */
function convertStringBooleans<Settings>(settings: Settings): Settings {
  const record = Object(settings) as Fields;
  for (const [key, value] of Object.entries(record)) {
    if (value === 'true' || value === 'false') record[key] = value === 'true';
    else if (value instanceof Object) convertStringBooleans(value);
  }
  return settings;
}
