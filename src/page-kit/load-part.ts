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
  askForMissingStyles();
  return loadPart(load);
}

/** The first attempt asks for a part's style sheets, and no later one does. */
function askForMissingStyles(): void {
  for (const link of document.querySelectorAll<HTMLLinkElement>('link[rel=stylesheet]')) {
    if (!link.sheet) link.replaceWith(link.cloneNode());
  }
}
