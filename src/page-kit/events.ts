type Off = () => void;
type Handler<E extends Event> = (event: E, element: HTMLElement) => void;

const bound = new WeakMap<EventTarget, Map<string, Off>>();

/**
 * Handles an event of every element inside `root` that matches the selector, now or later.
 * Binding the same event and selector to the same root again replaces the earlier handler, so a
 * screen may set itself up twice and a tap still acts once.
 */
export function on<Type extends keyof HTMLElementEventMap>(
  root: Document | HTMLElement,
  type: Type,
  selector: string,
  handler: Handler<HTMLElementEventMap[Type]>,
): Off {
  const listener = (event: Event): void => {
    const element = (event.target as Element).closest<HTMLElement>(selector);
    if (element && root.contains(element)) handler(event as HTMLElementEventMap[Type], element);
  };
  const listeners = bound.get(root) ?? new Map<string, Off>();
  bound.set(root, listeners);
  const key = `${type} ${selector}`;
  listeners.get(key)?.();

  root.addEventListener(type, listener);
  const off = (): void => root.removeEventListener(type, listener);
  listeners.set(key, off);
  return off;
}

/** Handles a tap. While that takes its time, further taps on the same button do nothing. */
export const onTap = (
  root: HTMLElement,
  selector: string,
  act: (button: HTMLElement) => unknown,
): Off =>
  on(root, 'click', selector, async (_event, button) => {
    if (button.ariaBusy) return;
    button.ariaBusy = 'true';
    try {
      await act(button);
    } finally {
      button.ariaBusy = null;
    }
  });
