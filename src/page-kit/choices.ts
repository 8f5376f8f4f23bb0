import { find } from './find';
import { closeByTapBeside, openPopup, type Popup } from './popup';

interface Choice {
  text: string;
  /** Takes something away, or ends something. */
  danger?: boolean;
  bold?: boolean;
  onTap?: (element: HTMLElement) => void;
}

/** Buttons that come up from the lower edge. Each closes the sheet; so does a tap beside it. */
export function openActionSheet(choices: Choice[], label = ''): Popup {
  const popup = openChoices('action-sheet', label, choices);
  if (label) popup.element.prepend(textElement('div', 'action-sheet-label', label));
  closeByTapBeside(popup);
  return popup;
}

interface ModalText {
  title: string;
  text?: string;
  /** Markup below the text, for example a field. Handlers find it in the element they get. */
  html?: string;
  buttons: Choice[];
}

/** A question in the middle of the page. Each button closes it and then runs its handler. */
export function openModal({ title, text = '', html = '', buttons }: ModalText): Popup {
  const popup = openChoices('modal', title, buttons);
  const content = document.createElement('div');
  content.className = 'modal-content';
  content.innerHTML = html;
  popup.element.prepend(
    textElement('h2', 'modal-title', title),
    textElement('p', 'modal-text', text),
    content,
  );
  return popup;
}

function openChoices(kind: string, label: string, choices: Choice[]): Popup {
  const popup = openPopup(
    `<div class="popup generic-popup ${kind}"><div class="choices"></div></div>`,
  );
  popup.element.ariaLabel = label || null;
  const buttons = choices.map(({ text, danger, bold, onTap }) => {
    const button = textElement('button', 'choice', text);
    button.classList.toggle('choice-danger', danger === true);
    button.classList.toggle('choice-bold', bold === true);
    button.addEventListener('click', () => {
      popup.close();
      onTap?.(popup.element);
    });
    return button;
  });
  find(popup.element, '.choices').append(...buttons);
  return popup;
}

function textElement(tag: string, className: string, text: string): HTMLElement {
  const element = document.createElement(tag);
  element.className = className;
  element.textContent = text;
  return element;
}
