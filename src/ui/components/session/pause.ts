const KEY = 'qlvShowOverlay';

/** Whether the worker went on with another device. It holds until they come back or sign out. */
export const isPaused = (): boolean => localStorage.getItem(KEY) === '1';

export function keepPaused(paused: boolean): void {
  if (paused) localStorage.setItem(KEY, '1');
  else localStorage.removeItem(KEY);
}
