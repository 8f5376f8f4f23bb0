import { contentTypeOf, extensionOf } from './files/content-type';

/** What every browser shows by itself. */
const shownInWindow = /^(audio\/|image\/(png|jpeg|gif)$|application\/pdf$|text\/plain$)/;

/** How long another program may take to read the file it was given. */
const READ_WITHIN = 60_000;

/**
 * Hands a file to whatever shows its kind: a window of the browser, or through the browser's
 * downloads another program. The type comes from the name alone, so a file never runs as a page.
 */
export function openFile(file: Blob, name: string): void {
  const type = contentTypeOf(extensionOf(name));
  const address = URL.createObjectURL(file.slice(0, file.size, type));
  const isShown = shownInWindow.test(type) && window.open(address, '_blank') !== null;
  if (!isShown) saveAs(address, name);
  setTimeout(() => URL.revokeObjectURL(address), READ_WITHIN);
}

function saveAs(address: string, name: string): void {
  const link = document.createElement('a');
  link.href = address;
  link.download = name;
  link.click();
}
