/**
 * The root namespace and the shared records. Types flow in, no room is imported at run time:
 * `main.ts` fills the objects when the page loads, `every-page.ts` behind the sign-in, a test what it needs.
 * Import what lies below you; call what lies above you through these objects, at the moment of the call.
 */
import type { Api } from './api';
import type { downloader } from './api/background/downloader';
import type { events } from './api/events';
import type { Canvas } from './classic-sketch/engine';
import type { value } from './classic-sketch/value';
import type { views } from './core/templates';
import type { Switch } from './core/values';
import type { legacyFields } from './form/legacy-fields';
import type { queryBuilder } from './form/lookups/query';
import type { Searchable } from './form/lookups/searchable';
import type { FormMembers } from './form/members';
import type { AnswerData, Definition, DefinitionMaps, LastChoice } from './form/types';
import type { NamedGlobals } from './named-globals';
import type { calendarHelper } from './pages/diary/recurrence/calendar-helper';
import type { formloader } from './pages/form-loader';
import type { sso } from './pages/sign-in/sso';
import type { auth } from './pages/sign-in/steps/auth';
import type { passwordreset } from './pages/sign-in/steps/password-reset';
import type { PageObjects } from './pages/table';
import type { MyNS } from './records/shared-records';
import type { attachments } from './shell/attachments';
import type { map, mapHelpers } from './shell/maps';
import type { onboard } from './shell/onboard/onboard';
import type { recordPickers } from './shell/record-pickers';
import type { syncbar } from './shell/syncbar/syncbar';
import type { uploader } from './shell/uploader/uploader';

export interface Quillaven {
  api: Api & ShellServices & LookupServices;
  downloader: typeof downloader;
  uploader: typeof uploader;
  events: typeof events;
  views: typeof views;
  /** The drawing with layers; there once a sketch has been opened. */
  canvas?: typeof Canvas;
  helper?: { value: typeof value };
}

/** Services with a popup of their own, which the shell adds. */
interface ShellServices extends Partial<typeof attachments> {
  auth?: typeof auth;
  formloader?: typeof formloader;
  client?: typeof recordPickers;
  onboard?: typeof onboard;
  passwordreset?: typeof passwordreset;
  sso?: typeof sso;
  syncbar?: typeof syncbar;
  helper: { map?: typeof map };
}

interface QuillavenState {
  /** Chosen by the worker. Read it with `isOn`: true, 1 and "1" all mean off line. */
  offlineMode: Switch;
  iconlist: boolean;
}

/** Types of what lies above, for rooms that may not import it. */
export type { AnswerData, Definition, DefinitionMaps, FormMembers, LastChoice, PageObjects };
export type MapHelpers = typeof mapHelpers;

export const quillaven = {} as Quillaven;
export const myNS = {} as MyNS;
export const quillavenState: QuillavenState = { offlineMode: false, iconlist: true };

/** Text fields that find rows in the company's tables; there once a form has been opened. */
interface LookupServices {
  searchable?: typeof Searchable;
  queryBuilder?: typeof queryBuilder;
}

/** There once a form has been opened. */
interface FormGlobals {
  formObject: typeof legacyFields;
}

/** There once the diary has been opened. */
interface DiaryGlobals {
  calendarHelper: typeof calendarHelper;
}

interface ScreenState {
  /** The newer settings are open. */
  inNewSettings: boolean;
}

/** All that can be called on a page that may not be loaded; for more see `pageObject`. */
type PageGlobals = { [Name in keyof PageObjects]: Pick<PageObjects[Name], 'open'> };

/**
 * Screens, deep links, the calendar frame and people at a debugger call globals by name:
 * `window.joblistPage?.open()`. The question mark is for tests and previews, which have only a few.
 */
declare global {
  interface Window
    extends Partial<NamedGlobals & FormGlobals & DiaryGlobals & PageGlobals & ScreenState> {}
}
