/**
 * Ends the typing in a field of the form, so that it tells what it holds. A tap on a button doesn't do
 * that on every phone.
 */
export function leaveField(): void {
  const typedIn = document.activeElement;
  if (typedIn instanceof HTMLElement && typedIn.closest('.object-container')) typedIn.blur();
}
