const KEY = 'qlvShowOverlay';
const CHANNEL_KEY = 'qlvPausedChannel';

/**
 * Whether the worker of this channel went on with another device. It holds until they come back or
 * sign out, and greets nobody else who uses this one.
 */
export const isPaused = (channel: string): boolean =>
  localStorage.getItem(KEY) === '1' && [null, channel].includes(localStorage.getItem(CHANNEL_KEY));

export function keepPaused(channel: string): void {
  localStorage.setItem(KEY, '1');
  localStorage.setItem(CHANNEL_KEY, channel);
}

export function forgetPause(): void {
  localStorage.removeItem(KEY);
  localStorage.removeItem(CHANNEL_KEY);
}
