/*
 * Manages which contacts of a client may enter the portal and which sections they find there.
 * Loading puts the access list and the settings into state, and an effect derives the client's
 * status from the two. Changes go to the adapter first and then load again what they touched, so
 * the state shows what the server has stored. Actions run through `attempt` end in a message when
 * they fail, while the loading functions reject.
 */
import { useEffect, useState } from 'react';
import { useNotifications } from '../../hooks/useNotifications';
import type { Fields } from '../../host-page';
import type { ChangeReply, ClientPortalAccessAdapter, ClientPortalSettings, Id } from '../types';
import useAdapter from './useAdapter';

/** Whether the portal works for the client; 0 until that is known. */
interface PortalStatus {
  status: boolean | 0;
  message: string;
}

type AccessReply = Awaited<ReturnType<ClientPortalAccessAdapter['listAccess']>>;

interface ClientPortalAccess {
  /** These six tell people of their failure, and then give nothing. */
  revoke(clientID: Id, contactIDs: Id | readonly Id[]): Promise<void>;
  enableContact(clientID: Id, contactIDs: Id | readonly Id[]): Promise<void>;
  email(clientID: Id, contactID: Id, email: string): Promise<void>;
  bulkSend(clientID: Id, contactIDs: Id | readonly Id[]): Promise<void>;
  saveClientSettings(clientID: Id, settings: ClientPortalSettings): Promise<void>;
  /** The reply tells where the client's portal is. */
  loginAsClient(clientID: Id): Promise<ChangeReply | undefined>;
  getCompanySettings(): Promise<Fields | undefined>;
  loadClientSettings(clientID: Id): Promise<ClientPortalSettings | undefined>;
  /** Without a contact those of all contacts. */
  listAccess(clientID?: Id, contactID?: Id): Promise<AccessReply>;
  checkStatus(clientID: Id): Promise<PortalStatus>;
  accessList: Fields[];
  clientSettings: ClientPortalSettings;
  clientStatus: PortalStatus;
  ready: boolean;
  companySettings: Fields;
}

/**
 * Stands in wherever a client has no settings, and has no section enabled.
 */
export const defaultSettings: ClientPortalSettings = {
  clientPortalEnabled: false,
  jobSettings: { enabled: false },
  quoteSettings: { enabled: false },
  invoiceSettings: { enabled: false },
};

/** The portal is of use once a contact may enter it and there is something to see. */
export function evaluateClientPortalStatus(
  accessList?: readonly Fields[] | null,
  settings?: ClientPortalSettings | null,
): PortalStatus {
  // `Object(section)` makes the check work for plain values too: for `clientPortalEnabled: true`
  // it gives a Boolean object without `enabled`, so that switch doesn't count, whereas `{ enabled:
  // true }` does.
  const hasSection = Object.values(settings ?? defaultSettings).some(
    (section) => Object(section).enabled,
  );
  if (!hasSection) return { status: false, message: 'No sections enabled' };
  if (!accessList?.length) return { status: false, message: 'No contacts enabled' };
  return { status: true, message: 'Client Portal Active' };
}

/**
 * The payload may be an array or an object with keys; both give a plain list, and a missing one an
 * empty list.
 */
const accessIn = ({ payload }: AccessReply): Fields[] => Object.values(payload ?? []);

/** Who of a client may enter the company's portal, and what there is to see. */
export default function useClientPortalAccess(): ClientPortalAccess {
  const [accessList, setAccessList] = useState<Fields[]>([]);
  const [clientSettings, setClientSettings] = useState(defaultSettings);
  const [companySettings, setCompanySettings] = useState<Fields>({});
  const [clientStatus, setClientStatus] = useState<PortalStatus>({ status: 0, message: '' });
  const { ready, withAdapter } = useAdapter('clientPortalAccess');
  const { onSaveHandler, onSavedSuccessfully, onErrorHandler } = useNotifications();

  useEffect(() => {
    // While an operation runs or after one has failed, the last status stays. Before the first
    // success that is the 0 for unknown.
    if (ready) setClientStatus(evaluateClientPortalStatus(accessList, clientSettings));
  }, [accessList, clientSettings, ready]);

  // An id of 0 asks for all, so both can be left out.
  const listAccess: ClientPortalAccess['listAccess'] = async (clientID = 0, contactID = 0) => {
    const reply = await withAdapter((adapter) => adapter.listAccess({ clientID, contactID }));
    setAccessList(accessIn(reply));
    return reply;
  };

  const loadClientSettings: ClientPortalAccess['loadClientSettings'] = async (clientID) => {
    const settings = await withAdapter((adapter) => adapter.loadClient({ clientID }));
    // State falls back to the defaults, but the caller gets the reply as it came, even if empty.
    setClientSettings(settings ?? defaultSettings);
    return settings;
  };

  const changeAccess = async (
    change: 'create' | 'revoke',
    clientID: Id,
    contactIDs: Id | readonly Id[],
  ): Promise<void> => {
    // One id and a list are both accepted: 7 becomes [7], and [7, 8] stays as it is.
    const contacts = { clientID, contactIDs: [contactIDs].flat() };
    await withAdapter((adapter) => adapter[change](contacts));
    // The list is loaded again before success is told, so the message appears only when both steps
    // have worked.
    await listAccess(clientID);
    onSavedSuccessfully();
  };

  // Turns a rejection into a message and `undefined`, so callers needn't catch anything.
  // `withAdapter` has by then shown the error's own text, and `failure` adds what was being tried.
  // `logged` is only for the console, where it stands before the error.
  const attempt = async <Result>(
    action: () => Promise<Result>,
    failure: string,
    logged = `${failure}:`,
  ): Promise<Result | undefined> => {
    try {
      return await action();
    } catch (error) {
      console.error(logged, error);
      onErrorHandler(failure);
      return undefined;
    }
  };

  return {
    revoke: (clientID, contactIDs) =>
      attempt(
        () => changeAccess('revoke', clientID, contactIDs),
        'Failed to remove contacts',
        'Failed to revoke contacts:',
      ),
    enableContact: (clientID, contactIDs) =>
      attempt(
        () => changeAccess('create', clientID, contactIDs),
        'Failed to enable contacts',
        'Failed to enable contact bulk:',
      ),
    email: (clientID, contactID, email) =>
      attempt(async () => {
        await withAdapter((adapter) => adapter.email({ clientID, contactID, email }));
        onSaveHandler('Email sent');
      }, 'Failed to send email'),
    bulkSend: (clientID, contactIDs) =>
      attempt(async () => {
        await withAdapter((adapter) => adapter.bulkSend({ clientID, contactIDs }));
        onSaveHandler('Emails sent');
      }, 'Failed to send emails'),
    saveClientSettings: (clientID, data) =>
      attempt(async () => {
        await withAdapter((adapter) => adapter.saveClient({ clientID, data }));
        // Reads the settings back instead of trusting those just sent; the status then follows
        // from the state.
        await loadClientSettings(clientID);
        onSavedSuccessfully();
      }, 'Failed to save client settings'),
    loginAsClient: (clientID) =>
      attempt(
        () => withAdapter((adapter) => adapter.loginAsClient({ clientID })),
        'Failed to create a login link',
      ),
    async getCompanySettings() {
      // Not run through `attempt`, so a failure reaches the caller as a rejection.
      const settings = await withAdapter((adapter) => adapter.getCompanySettings());
      setCompanySettings(settings ?? {});
      return settings;
    },
    loadClientSettings,
    listAccess,
    async checkStatus(clientID) {
      // Uses the replies and not the state, because `accessList` and `clientSettings` in this
      // closure still hold the values of the render it came from. The two requests run one after
      // the other.
      const access = accessIn(await listAccess(clientID));
      return evaluateClientPortalStatus(access, await loadClientSettings(clientID));
    },
    accessList,
    clientSettings,
    clientStatus,
    ready,
    companySettings,
  };
}
