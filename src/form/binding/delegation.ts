import { isOwnMessage } from '../../core/own-message';

/** Hears an event of `node`, which is the listener's own element when nobody names another. */
export type Handler = (event: Event, node?: HTMLElement) => unknown;

interface Binding {
  selector: string;
  handler: Handler;
}

/** In the order of binding: on one node whoever was bound first acts first. */
const bindings = new Map<string, Binding[]>();

const selectorOf = (classes: string): string =>
  classes
    .split(' ')
    .map((name) => `.${name}`)
    .join();

/**
 * Hears these events of whatever carries one of these classes, now or later. The node is the one
 * that carries the class, around or at the event's target.
 */
export function bind(events: string, classes: string, handler: Handler): void {
  for (const type of events.split(' ')) {
    const listed = bindings.get(type);
    if (listed) listed.push({ selector: selectorOf(classes), handler });
    else {
      bindings.set(type, [{ selector: selectorOf(classes), handler }]);
      document.addEventListener(type, deliver);
    }
  }
}

export function unbind(events: string, classes: string, handler: Handler): void {
  const selector = selectorOf(classes);
  for (const type of events.split(' ')) {
    const listed = bindings.get(type) ?? [];
    const left = listed.filter((one) => one.selector !== selector || one.handler !== handler);
    if (left.length > 0) bindings.set(type, left);
    else {
      bindings.delete(type);
      document.removeEventListener(type, deliver);
    }
  }
}

function deliver(event: Event): void {
  const { target } = event;
  if (!(target instanceof Element)) return;
  for (const { selector, handler } of [...(bindings.get(event.type) ?? [])]) {
    const node = target.closest<HTMLElement>(selector);
    if (!node) continue;
    try {
      if (handler(event, node) === false) event.preventDefault();
    } catch (error) {
      reportError(error); // one action's failure is none of the next one's
    }
  }
}

/** Makes a listener of what the page itself posts to its window; other senders aren't heard. */
export const ofOwnMessages =
  (hear: (data: unknown) => void): ((event: MessageEvent) => void) =>
  (event) => {
    if (isOwnMessage(event)) hear(event.data ?? {});
  };
