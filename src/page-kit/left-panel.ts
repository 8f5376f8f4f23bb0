import { on } from './events';
import { cover } from './popup';

let uncover: (() => void) | undefined;

/**
 * The side panel. A control of class `panel-open` opens it, over a popup too; a tap beside it closes it.
 * What opens later covers it, and makes it inert.
 */
export const leftPanel = {
  get isOpen(): boolean {
    return panel().classList.contains('panel-in');
  },
  get isOnTop(): boolean {
    return leftPanel.isOpen && !panel().inert;
  },
  fill(markup: string): void {
    panel().innerHTML = markup;
  },
  /** Readers hear what it is for. */
  open(label: string | null = null): void {
    if (leftPanel.isOpen) return;
    const dialog = panel();
    Object.assign(dialog, { role: 'dialog', ariaModal: 'true', ariaLabel: label });
    dialog.classList.add('panel-in');
    uncover = cover(dialog);
  },
  close(): void {
    panel().classList.remove('panel-in');
    uncover?.();
    uncover = undefined;
  },
};

on(document, 'click', '.panel-open', (_event, { ariaLabel }) => leftPanel.open(ariaLabel));
on(document, 'click', '.panel-overlay, .panel-close', leftPanel.close);

/** `index.html` brings the panel; a test or a preview without one gets it here. */
function panel(): HTMLElement {
  const existing = document.querySelector<HTMLElement>('.panel-left');
  if (existing) return existing;
  const created = document.createElement('div');
  created.className = 'panel-left';
  const overlay = document.createElement('div');
  overlay.className = 'panel-overlay';
  document.body.append(overlay, created);
  return created;
}
