/*
 * Adds the functions to the shared `state` object itself, so `sync.inSync`, `sync.lock` and
 * `sync.events` are the same fields that the runs read and write.
 */
import { endProgress } from '../sync-state/progress';
import { state } from '../sync-state/sync-state';
import { init } from './check';
import { eventTypes } from './event-types';
import { error } from './failure';
import { get } from './jobs';
import { attachListener, clean, tell } from './listeners';
import { perform } from './perform';
import { cancel } from './run';

/** Brings the company's data onto the device, as `quillaven.api.sync`. */
export const sync = Object.assign(state, {
  eventTypes,
  init,
  perform,
  cancel,
  cancelSync(): void {
    cancel();
    endProgress();
  },
  attachListener,
  clean,
  // The label is dropped: `tell` gets only the code and its data.
  triggerEvent: (_label: string, ...event: Parameters<typeof tell>): void => tell(...event),
  error,
  jobs: { get },
});
