import { on } from './events';

/** The side panel. A control of class `panel-open` opens it; a tap beside it closes it. */
export const leftPanel = {
  get isOpen(): boolean {
    return panel().classList.contains('panel-in');
  },
  fill(markup: string): void {
    panel().innerHTML = markup;
  },
  open(): void {
    panel().classList.add('panel-in');
  },
  close(): void {
    panel().classList.remove('panel-in');
  },
};

on(document, 'click', '.panel-open', leftPanel.open);
on(document, 'click', '.panel-overlay, .panel-close', leftPanel.close);

/** `index.html` brings the panel; a test or a preview without one gets it here. */
function panel(): HTMLElement {
  const existing = document.querySelector<HTMLElement>('.panel-left');
  if (existing) return existing;
  const created = document.createElement('div');
  created.className = 'panel-left';
  const overlay = document.createElement('div');
  overlay.className = 'panel-overlay';
  document.body.append(created, overlay);
  return created;
}
