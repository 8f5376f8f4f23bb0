/**
 * The way in to the newer screens, for older code. It loads before the shared records are filled, so
 * only what runs later may read them. A screen's own code loads when it is first shown.
 */
import type { ComponentType } from 'react';
import { loadPart, pageOf } from '../page-kit';
import { ENVIRONMENT_APP, setEnvironment } from '../ui/adapters/adapter';
import { instantiateAppAdapters } from './adapters';
import type { HelpModuleProps } from './help/HelpModule';
import { watchSignIns } from './session-guard';
import './sketch/FormSketchInjection';

interface Mountable {
  /** The element of an older page that receives the screen. */
  slot: string;
  load(): Promise<ComponentType>;
}

setEnvironment(ENVIRONMENT_APP);
instantiateAppAdapters();
watchSignIns();

export const mountables: Record<string, Mountable> = {
  login: {
    slot: '#sign-in-screen',
    load: async () => (await import('./sign-in/LoginIndex')).LoginIndex,
  },
  dashboard: {
    slot: '#dashboardPage_content',
    load: async () => (await import('./dashboard/DashboardIndex')).DashboardIndex,
  },
  settingsTrigger: {
    slot: '.dashboard-icon.dashboard-settings',
    load: async () => (await import('./settings/SettingsTrigger')).SettingsTrigger,
  },
};

/** What each slot is to show, from the moment of the call until its page goes. */
const wanted = new WeakMap<Element, object>();

/**
 * Shows a screen in its slot: in place of what stands there or, without `replace`, in an empty one.
 * When the promise ends it is there and hears of events.
 */
export function mountScreen(key: string, props: object = {}, replace = true): Promise<void> {
  const mountable = mountables[key];
  if (!mountable) throw new Error('mountableKey not found in mountables array');
  const slot = document.querySelector(mountable.slot);
  const isTaken = slot && (wanted.has(slot) || slot.hasChildNodes());
  if (!slot || (isTaken && !replace)) return Promise.resolve();
  return draw(slot, mountable, props);
}

/** The help screen, on the older page that holds nothing else. */
export const showHelp = (slot: Element, props: HelpModuleProps): Promise<void> =>
  draw(slot, { load: async () => (await import('./help/HelpModule')).HelpModule }, props);

async function draw(
  slot: Element,
  { load }: Pick<Mountable, 'load'>,
  props: object,
): Promise<void> {
  wanted.set(slot, props);
  const [{ drawScreen }, Screen] = await loadPart(() =>
    Promise.all([import('./draw-screen'), load()]),
  );
  const isLate = wanted.get(slot) !== props || pageOf(slot)?.signal.aborted;
  if (!isLate) drawScreen(slot, <Screen {...props} />);
}
