import { contentTypeOf, extensionOf } from './files/content-type';

/** How long another window may take to read the file it was given. */
const READ_WITHIN = 60_000;

/**
 * Hands a file to whatever shows its kind: a new window, or the browser's downloads when it lets
 * the page open none. The type comes from the name alone, so a file can never run as a page.
 */
export function openFile(file: Blob, name: string): void {
  const typed = file.slice(0, file.size, contentTypeOf(extensionOf(name)));
  const address = URL.createObjectURL(typed);
  if (!window.open(address, '_blank')) saveAs(address, name);
  setTimeout(() => URL.revokeObjectURL(address), READ_WITHIN);
}

function saveAs(address: string, name: string): void {
  const link = document.createElement('a');
  link.href = address;
  link.download = name;
  link.click();
}
