import { currentSession } from '../../records/session';
import { NO_CONNECTION } from '../network/errors';
import { state } from '../sync-state/sync-state';
import { eventTypes } from './event-types';
import { attachListener } from './listeners';
import { perform } from './perform';

/** Brings the company's tables up to date, its clients among them. Rejects when that fails. */
export function bringTables(): Promise<void> {
  const { signal } = currentSession();
  return new Promise((resolve, reject) => {
    const heard = new AbortController();
    let haveCome = false;
    const end = (): void => {
      heard.abort();
      if (haveCome) resolve();
      else reject({ msg: NO_CONNECTION });
    };
    const takeNews = (): void => {
      haveCome = true;
    };
    window.addEventListener('tables.changed', takeNews, { signal: heard.signal });
    signal.addEventListener('abort', end, { signal: heard.signal });
    for (const code of [eventTypes.FINISHED, eventTypes.CANCELLED, eventTypes.TIMEOUT]) {
      attachListener(code, end);
    }
    // A run that couldn't begin has no end.
    void perform(['tables']).then(() => state.inSync || end());
  });
}
