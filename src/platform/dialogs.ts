import './dialogs.css';

/**
 * The phone's own dialogs: text only, above everything on the page. The web view's `window.alert`
 * is another door; callers choose one on purpose. A test puts its own function in place.
 */
export const dialogs = {
  async alert(message: string, title = '', button = 'OK'): Promise<void> {
    const standing = openDialogs.get(keyOf(message, title, button));
    await (standing ?? ask(message, title, button));
  },
  /**
   * Tells the number of the button that was pressed, counted from 1, or 0 for none. A question that
   * stands already isn't asked again: a second tap gets none.
   */
  async confirm(message: string, title = '', buttons = 'OK,Cancel'): Promise<number> {
    return openDialogs.has(keyOf(message, title, buttons)) ? 0 : ask(message, title, buttons);
  },
};

/** The answers that are awaited, by what people read. */
const openDialogs = new Map<string, Promise<number>>();

const keyOf = (...read: string[]): string => JSON.stringify(read);

function ask(message: string, title: string, buttons: string): Promise<number> {
  const key = keyOf(message, title, buttons);
  const { answer } = openDialog(message, title, buttons.split(','));
  openDialogs.set(key, answer);
  return answer.finally(() => openDialogs.delete(key));
}

/** For what the phone does while its dialog is open. */
export interface OpenDialog {
  answer: Promise<number>;
  /** Puts another text in the place of the message. */
  say(message: string): void;
  close(): void;
}

export function openDialog(message: string, title: string, buttons: string[]): OpenDialog {
  const dialog = document.createElement('dialog');
  dialog.className = 'device-dialog';
  dialog.role = 'alertdialog';
  dialog.ariaLabel = title || message;
  if (title) dialog.append(textElement('h2', title));
  const text = textElement('p', message);
  keepFromPage(dialog);

  const answer = new Promise<number>((resolve) => {
    // In the tap itself: what follows from the answer may be a new window, which needs one.
    const choose = (number: number): void => {
      resolve(number);
      dialog.close();
    };
    dialog.append(text, buttonRow(buttons, choose));
    dialog.addEventListener('close', () => {
      dialog.remove();
      resolve(0);
    });
    document.body.append(dialog);
    dialog.showModal();
  });
  return {
    answer,
    say(message) {
      text.textContent = message;
    },
    close: () => dialog.close(),
  };
}

function textElement(tag: 'h2' | 'p' | 'button', text: string): HTMLElement {
  const element = document.createElement(tag);
  element.textContent = text;
  return element;
}

function buttonRow(labels: string[], choose: (number: number) => void): HTMLElement {
  const row = document.createElement('div');
  labels.forEach((label, index) => {
    const button = textElement('button', label);
    button.addEventListener('click', () => choose(index + 1));
    row.append(button);
  });
  return row;
}

/**
 * A touch or key meant for the dialog must not reach the page, which would take it for one outside
 * its popups. The back control closes the topmost dialog and nothing else.
 */
export function keepFromPage(dialog: HTMLDialogElement): void {
  for (const type of ['click', 'touchstart', 'touchend', 'keydown', 'keyup']) {
    dialog.addEventListener(type, (event) => event.stopPropagation(), { passive: true });
  }
  const onBack = (event: Event): void => {
    if ([...document.querySelectorAll('dialog:modal')].at(-1) !== dialog) return;
    event.stopImmediatePropagation();
    dialog.close();
  };
  document.addEventListener('backbutton', onBack, { capture: true });
  dialog.addEventListener('close', () =>
    document.removeEventListener('backbutton', onBack, { capture: true }),
  );
}
