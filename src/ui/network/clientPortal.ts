/*
 * Sends the commands that invite contacts to the client portal, list or revoke their access and
 * keep its settings. Nearly all go through `command`, and those made by `globally` carry a
 * `global` flag as well. The company's settings take a path of their own, as a form posted to the
 * page's address.
 */
import type {
  ChangeReply,
  ClientPortalAccessAdapter,
  ClientPortalSettings,
} from '../adapters/types';
import type { Fields } from '../host-page';
import { accepted, sendCommand } from './answers';
import { refuseOffLine } from './company-server';
import { createGlobalPayload } from './payloads';

const command = <Reply = ChangeReply>(name: string, fields: Fields): Promise<Reply> =>
  sendCommand('/', createGlobalPayload('clientportal/invite', name, fields));

const globally = <Reply = ChangeReply>(name: string, fields: Fields): Promise<Reply> =>
  command(name, { global: true, ...fields });

export const clientPortal: ClientPortalAccessAdapter = {
  // The reply is passed on as it came: a refusal resolves too, and the caller finds it in `error`.
  create: ({ clientID, contactIDs }) => globally('create', { clientID, contactIDs }),
  email: ({ clientID, contactID, email }) => globally('email', { clientID, contactID, email }),
  bulkSend: ({ clientID, contactIDs }) => globally('bulkSend', { clientID, contactIDs }),
  revoke: ({ clientID, contactIDs }) => globally('revoke', { clientID, contactIDs }),
  listAccess: ({ clientID = 0, contactID = 0 } = {}) =>
    command('listAccess', { clientID, contactID }),
  listInviteTokens: ({ clientID = 0, contactID = 0 } = {}) =>
    globally('listInviteTokens', { clientID, contactID }),
  saveClient: ({ clientID = 0, data = {} }) => globally('saveClientSettings', { clientID, data }),

  // Unlike the plain commands this rejects on a refusal, because only the settings within the
  // reply are handed on.
  async loadClient({ clientID = 0 }) {
    const reply = globally<{ data?: ClientPortalSettings }>('loadClientSettings', { clientID });
    return convertStringBooleans(accepted(await reply).data);
  },

  /** From the page's own address: the portal is set up on the company's pages. */
  async getCompanySettings() {
    const body = new FormData();
    const command = { post: 'load', type: 'clientportal', _ajax: 'true' };
    for (const [name, value] of Object.entries(command)) body.append(name, value);
    try {
      // Stands inside the `try`, so being off line ends like a refusal or an unreadable answer:
      // logged, with undefined as the result.
      refuseOffLine();
      const response = await fetch('/setting/clientportal/', { method: 'POST', body });
      return accepted(await response.json()).data;
    } catch (error) {
      console.error(error);
    }
  },

  loginAsClient: ({ clientID = 0 }) => globally('loginAsClient', { clientID }),
};

/** The server has "true" and "false" at any depth. */
function convertStringBooleans<Settings>(settings: Settings): Settings {
  // `Object` gives an object back unchanged, so the changes land in the settings themselves. For
  // undefined it makes an empty one, and the loop has nothing to do.
  const record = Object(settings) as Fields;
  for (const [key, value] of Object.entries(record)) {
    // `{ a: 'true', b: { c: 'false' } }` becomes `{ a: true, b: { c: false } }`. Arrays are
    // objects too and are walked likewise.
    if (value === 'true' || value === 'false') record[key] = value === 'true';
    else if (value instanceof Object) convertStringBooleans(value);
  }
  return settings;
}
