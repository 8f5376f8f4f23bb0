/**
 * An address under which the page can show a file: a picture's source, a document in a frame. It
 * holds until the signal ends; a page, a popup or a component has one for its own life.
 */
export function pageAddress(file: Blob, until: AbortSignal): string {
  const address = URL.createObjectURL(file);
  const release = (): void => URL.revokeObjectURL(address);
  if (until.aborted) release();
  else until.addEventListener('abort', release, { once: true });
  return address;
}
