import { recordIn } from '../../core/values';

/** The statuses, types or sources of a client. They are stored as a JSON list or separated by commas. */
export function namesIn(stored?: string | null): string[] {
  const list = recordIn(stored);
  return (Array.isArray(list) ? list.join() : String(stored ?? '')).split(',');
}
