import { dialogs } from '../platform/dialogs';
import { showActivity } from './activity';

const NOT_LOADED =
  "This part of the app couldn't be loaded. Check your connection and try again. If that doesn't help, close the app and open it again.";

/**
 * Loads a part of the app's code. When that fails, people are told and may try again at once; if they
 * don't, the promise rejects, and the next call begins anew.
 */
export async function loadPart<Part>(load: () => Promise<Part>): Promise<Part> {
  const done = showActivity();
  try {
    return await load();
  } catch (error) {
    window.log_error?.(error);
    if ((await dialogs.confirm(NOT_LOADED, 'Quillaven', 'Try again,Cancel')) !== 1) throw error;
  } finally {
    done();
  }
  return loadPart(load);
}
