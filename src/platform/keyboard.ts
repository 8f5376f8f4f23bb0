/** Address bars that come and go take less, in pixels. */
const LOWEST = 120;

const root = document.documentElement;

/** How much of the page the keyboard covers. */
let height = 0;

/**
 * On iPhones before iOS 27.3 the keyboard lies over the page, which knows nothing of it. While it does,
 * the page ends above it: styles find its height as `--keyboard`, and the class `has-keyboard`. All other
 * phones make the page smaller by themselves.
 */
export function makeRoomForKeyboard(): void {
  const view = window.visualViewport;
  if (!view) return;
  const fit = (): void => {
    const covered = Math.round(root.clientHeight - view.offsetTop - view.height);
    // Whoever looks closer sees less of the page as well.
    const now = view.scale < 1.05 && covered > LOWEST ? covered : 0;
    if (now === height) return;
    height = now;
    root.style.setProperty('--keyboard', `${height}px`);
    root.classList.toggle('has-keyboard', height > 0);
    keepInSight();
  };
  for (const type of ['resize', 'scroll']) view.addEventListener(type, fit);
  document.addEventListener('focusin', keepInSight);
}

/** The field that has the focus and, if there is room, the button that follows it. */
function keepInSight(): void {
  const field = document.activeElement;
  if (height === 0 || !field?.matches('input, textarea, select, [contenteditable]')) return;
  const next = [...document.querySelectorAll('button')].find(
    (button) =>
      field.compareDocumentPosition(button) & Node.DOCUMENT_POSITION_FOLLOWING &&
      // One without words is a part of the field, such as the eye of a password.
      button.textContent.trim() !== '' &&
      button.checkVisibility(),
  );
  const needed = (next?.getBoundingClientRect().bottom ?? 0) - field.getBoundingClientRect().top;
  if (needed > 0 && needed < (root.clientHeight - height) / 2)
    next?.scrollIntoView({ block: 'nearest' });
  field.scrollIntoView({ block: 'nearest' });
}
