import { expect, test, vi } from 'vitest';
import { loadMapsService, mapsService } from './maps';

/** Comes to life a moment after it has run, as the real one does. */
const service = `data:text/javascript,${encodeURIComponent(`
  window.google = { maps: {} };
  window.timesRun = (window.timesRun ?? 0) + 1;
  setTimeout(() => {
    window.google.maps.Map = class {};
    window.mapsServiceIsReady();
  }, 20);
//`)}`;

/**
 * The slashes turn the query that the loader appends into a comment.
 */
const silentScript = 'data:text/javascript,//';

test('a script that does not come, or never comes to life, is given up and asked for again', async () => {
  await expect(loadMapsService('/nowhere.js', 'k')).rejects.toThrow('could not be reached');

  vi.useFakeTimers();
  // The expectation is attached before the clock moves, so the rejection is never unhandled.
  const silent = expect(loadMapsService(silentScript, 'k')).rejects.toThrow('could not be reached');
  await vi.advanceTimersByTimeAsync(20_000);
  vi.useRealTimers();
  await silent;

  const both = await Promise.all([loadMapsService(service, 'k'), loadMapsService(service, 'k')]);
  expect(both).toEqual([mapsService(), mapsService()]);
  expect(window).toHaveProperty('timesRun', 1);
});
