/**
 * The root namespace and the shared records. Types flow in, no room is imported at run time:
 * `main.ts` fills the objects when the page loads, a test fills what it needs.
 * Import what lies below you; call what lies above you through these objects, at the moment of the call.
 */
import type { Api } from './api';
import type { downloader } from './api/background/downloader';
import type { uploader } from './api/background/uploader';
import type { events } from './api/events';
import type { NamedGlobals } from './named-globals';
import type { MyNS } from './shell/records';

export interface Quillaven {
  api: Api & ComingServices;
  downloader: typeof downloader;
  uploader: typeof uploader;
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
  job?: { downloadPromise(jobID: string | number, formID: string | number): Promise<void> };
  /** The open form. */
  form?: {
    download?(
      runner: undefined,
      form: { id: string | number; icons: unknown },
      success: () => void,
      fail: () => void,
    ): void;
    objects?: { formRepeatable: { getMax(id: string, repeatedCount: string): number } };
    events?: {
      formRow: { repeat: FieldAction };
      formRepeatable: { next: FieldAction; back: FieldAction };
    };
  };
}

interface FieldAction {
  exec(node: HTMLElement): void;
}

interface ComingGlobals {
  /** The menu page follows a synchronisation on the sync bar. */
  dashboardPage: Record<
    'syncStart' | 'syncProgress' | 'resourceSyncProgress' | 'syncFinished',
    (...told: unknown[]) => void
  >;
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
