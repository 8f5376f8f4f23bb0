import { create } from 'zustand';
import { myNS } from '../../namespace';
import { appFlags, companyFlags } from '../../records/permissions';
import {
  companyFlagBits,
  defaultSession,
  defaultSettings,
  type SessionRecord,
  type Settings,
  userFlagBits,
} from '../../records/shared-records';

interface NSStore {
  settings: Settings;
  session: SessionRecord;
  companyFlags: typeof companyFlagBits;
  flags: typeof userFlagBits;

  setSettingsFromNS(): void;
  setSessionFromNS(): void;
  /** Leaves the shared record as it is. */
  setSession(session: SessionRecord): void;

  /** The shared record changes too, unless `updateGlobal` is false. Storing it is the caller's part. */
  updateSetting<Key extends keyof Settings>(
    key: Key,
    value: Settings[Key],
    updateGlobal?: boolean,
  ): void;
  updateSettings(changes: Partial<Settings>, updateGlobal?: boolean): void;
  updateSession<Key extends keyof SessionRecord>(
    key: Key,
    value: SessionRecord[Key],
    updateGlobal?: boolean,
  ): void;

  /** Whether the worker may do something: one of the `flags`. */
  hasFlag(flag: number): boolean;
  /** Whether the company has a feature: one of the `companyFlags`. */
  hasCompanyFlag(flag: number): boolean;
  isLoggedIn(): boolean;
}

/**
 * The newer screens' copy of the shared settings and session, so that they are drawn again when a
 * value changes. What older code changes arrives with the next copy, which each screen takes when it
 * is shown.
 */
export const useNSStore = create<NSStore>((set, get) => ({
  // An older version than any build's own: nothing has been copied yet.
  settings: { ...defaultSettings(), version: 355 },
  session: defaultSession(),
  companyFlags: companyFlagBits,
  flags: userFlagBits,

  setSettingsFromNS: () => set({ settings: structuredClone(myNS.settings) }),
  setSessionFromNS: () => set({ session: { ...myNS.session } }),
  setSession: (session) => set({ session }),

  updateSetting: (key, value, updateGlobal) => get().updateSettings({ [key]: value }, updateGlobal),
  updateSettings(changes, updateGlobal = true) {
    if (updateGlobal) Object.assign(myNS.settings, changes);
    set({ settings: { ...get().settings, ...changes } });
  },
  updateSession(key, value, updateGlobal = true) {
    if (updateGlobal) myNS.session[key] = value;
    set({ session: { ...get().session, [key]: value } });
  },

  hasFlag: (flag) => appFlags(flag, get().session),
  hasCompanyFlag: (flag) => companyFlags(flag, get().session),
  isLoggedIn() {
    const { userID, companyID } = get().session;
    return Boolean(userID && companyID);
  },
}));
