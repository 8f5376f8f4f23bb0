/**
 * The root namespace and the shared records. Types flow in, no room is imported at run time:
 * `main.ts` fills the objects when the page loads, a test fills what it needs.
 * Import what lies below you; call what lies above you through these objects, at the moment of the call.
 */
import type { Api } from './api';
import type { events } from './api/events';
import type { NamedGlobals } from './named-globals';
import type { DatabaseError } from './platform/database/types';
import type { MyNS } from './shell/records';

export interface Quillaven {
  api: Api & ComingServices;
  downloader?: { resource(documentID: string | number, title: string, done?: () => void): void };
  events: typeof events;
  /** Text templates by id, as the files under `views/` hold them. */
  views: Record<string, string>;
}

export interface QuillavenState {
  /** Chosen by the worker. Read it with `isOn`: true, 1 and "1" all mean off line. */
  offlineMode: boolean | number | string;
  iconlist: boolean;
}

export const quillaven = {} as Quillaven;
export const myNS = {} as MyNS;
export const quillavenState: QuillavenState = { offlineMode: false, iconlist: true };

/** Called before their rooms are built. A room that arrives types itself and leaves this list. */
interface ComingServices {
  onboard?: { init(): void };
  sync?: {
    inSync: boolean;
    /** Event codes by name. */
    eventTypes: Record<string, string>;
    attachListener(code: string | undefined, listener: (...told: unknown[]) => void): void;
    init(): void;
    cancel(): void;
  };
  /** The open form. */
  form?: {
    objects?: { formRepeatable: { getMax(id: string, repeatedCount: string): number } };
    events?: {
      formRow: { repeat: FieldAction };
      formRepeatable: { next: FieldAction; back: FieldAction };
    };
  };
  db: {
    resources?: {
      fetchByName: {
        query(
          name: string,
          success: (location: string) => void,
          fail: () => void,
          companyID: string | number,
        ): void;
      };
      fetchDataByName: {
        promise(
          name: string,
          companyID: string | number,
        ): Promise<{ id: string | number; name: string }>;
      };
    };
    job?: {
      ids: DeviceIds;
      updateEx(jobID: string | number, columns: Record<string, unknown>): Promise<void>;
    };
    crm?: {
      client: {
        update: {
          promise(id: string | number, columns: { latestnote: string }): Promise<void>;
        };
      };
    };
  };
}

interface FieldAction {
  exec(node: HTMLElement): void;
}

/** When each record that the device holds was last changed, by id. */
interface DeviceIds {
  query(
    success: (modified: Record<string, number>) => void,
    fail?: (error: DatabaseError) => void,
  ): void;
}

interface ComingGlobals {
  /** The menu page follows a synchronisation on the sync bar. */
  dashboardPage: Record<
    'syncStart' | 'syncProgress' | 'resourceSyncProgress' | 'syncFinished',
    (...told: unknown[]) => void
  >;
  endContiniousSync(): void;
  /** Until it is there, the page's element of that id answers to its name. */
  indexPage: {
    open?(): void;
    hasSignedOn?: boolean;
    showSSOSignOn?(): void;
    federatedLoginResponse?(reply: unknown): void;
  };
  mountScreen(key: string, properties?: object, replace?: boolean): void;
}

/**
 * Screens, deep links, the calendar frame and people at a debugger call globals by name. A screen
 * that isn't built yet is simply absent: `window.joblistPage?.open()`.
 */
declare global {
  interface Window extends Partial<NamedGlobals & ComingGlobals> {}
}
