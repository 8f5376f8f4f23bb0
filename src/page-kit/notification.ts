interface NotificationText {
  title?: string;
  text?: string;
  /** A quiet line below, for example "Tap to close". */
  hint?: string;
  /** An element of the caller's own, for example a progress bar. */
  content?: HTMLElement;
  /** In milliseconds. Without it the notification stays until it is closed. */
  closeAfter?: number;
  /** What a tap does instead of closing it. */
  onTap?: () => void;
  /** Popups cover it. Otherwise it lies over whatever is open. */
  underPopups?: boolean;
}

export interface Notification {
  readonly element: HTMLElement;
  close(): void;
}

/** A message at the top of the screen. */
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
  element.addEventListener('click', shown.onTap ?? close);
  element.tabIndex = 0;
  element.addEventListener('keydown', ({ key }) => {
    if (key === 'Enter') element.click();
  });
  if (shown.closeAfter) setTimeout(close, shown.closeAfter);
  layer(shown.underPopups ? 'notifications notifications-under' : 'notifications').append(element);
  return { element, close };
}

function layer(className: string): HTMLElement {
  const existing = document.querySelector<HTMLElement>(`[class="${className}"]`);
  if (existing) return existing;
  const created = document.createElement('div');
  created.className = className;
  document.body.append(created);
  return created;
}
