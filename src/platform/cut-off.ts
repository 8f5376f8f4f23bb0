/**
 * Phones that are short of memory end the storage of a page in the background. What the page has open there
 * then fails in this way, and has to be opened anew.
 */
export const isCutOff = (error: unknown): boolean =>
  error instanceof DOMException && ['UnknownError', 'InvalidStateError'].includes(error.name);
