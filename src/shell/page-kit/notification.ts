export interface NotificationText {
  title?: string;
  text?: string;
  /** A quiet line below, for example "Tap to close". */
  hint?: string;
  /** An element of the caller's own, for example a progress bar. */
  content?: HTMLElement;
  /** In milliseconds. Without it the notification stays until it is closed. */
  closeAfter?: number;
}

export interface Notification {
  readonly element: HTMLElement;
  close(): void;
}

/** A message at the top of the screen, over whatever is open. A tap closes it. */
export function showNotification(shown: NotificationText): Notification {
  const element = document.createElement('div');
  element.className = 'notification';
  element.role = 'status';
  for (const part of ['title', 'text', 'hint'] as const) {
    const text = shown[part];
    if (!text) continue;
    const line = document.createElement('div');
    line.className = `notification-${part}`;
    line.textContent = text;
    element.append(line);
  }
  if (shown.content) element.append(shown.content);

  const close = (): void => element.remove();
  element.addEventListener('click', close);
  if (shown.closeAfter) setTimeout(close, shown.closeAfter);
  layer().append(element);
  return { element, close };
}

function layer(): HTMLElement {
  const existing = document.querySelector<HTMLElement>('.notifications');
  if (existing) return existing;
  const created = document.createElement('div');
  created.className = 'notifications';
  document.body.append(created);
  return created;
}
