/**
 * The root namespace and the shared records. Types flow in, no room is imported at run time:
 * `main.ts` fills the objects when the page loads, a test fills what it needs.
 * Import what lies below you; call what lies above you through these objects, at the moment of the call.
 */
import type { Api } from './api';
import type { events } from './api/events';
import type { MyNS } from './shell/records';

export interface Quillaven {
  api: Api;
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

/**
 * Globals that screens, deep links, the calendar frame and people at a debugger use by name.
 * A screen that isn't built yet is simply absent: `window.joblistPage?.open()`.
 */
export interface NamedGlobals {
  quillaven: Quillaven;
  myNS: MyNS;
  quillavenState: QuillavenState;
}

declare global {
  interface Window extends Partial<NamedGlobals> {}
}
