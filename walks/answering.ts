import type { Page } from 'playwright';

/** A form of the sample company whose first question is a text. */
export const FORM = 513;

export interface Opened {
  savedFormID: number;
  answer: number;
}

/** Opens the form, a new one or the one with that row, and tells how it stands. */
export async function openForm(page: Page, formID: number, savedFormID = 0): Promise<Opened> {
  // It comes behind the main menu.
  await page.waitForFunction(() => Boolean(window.quillaven?.api.formloader));
  return page.evaluate(openIt, [formID, savedFormID]);
}

/** In the page. */
async function openIt([formID = 0, savedFormID = 0]: number[]): Promise<Opened> {
  const { form, formloader } = window.quillaven?.api ?? {};
  await formloader?.show(savedFormID, savedFormID ? 0 : formID);
  const input = document.querySelector<HTMLInputElement>('.formText-input[type="text"]');
  return { savedFormID: Number(form?.formSaveID), answer: Number(input?.value) };
}

/**
 * In the page: counts in a text field, and saves in one way or the other as fast as it can, or only with
 * the button, which tells when it fails.
 */
export function typeAndSave([from = 0, buttonOnly = 0]: number[]): void {
  const { form } = window.quillaven?.api ?? {};
  const { confirmed } = window as unknown as { confirmed(answer: number): void };
  const input = document.querySelector<HTMLInputElement>('.formText-input[type="text"]');
  let typed = from;
  setInterval(() => {
    typed += 1;
    if (input) input.value = String(typed);
    input?.dispatchEvent(new KeyboardEvent('keyup', { key: '1', bubbles: true }));
  }, 7);

  const save = (): void => {
    const answer = typed;
    form?.save?.(() => {
      confirmed(answer);
      setTimeout(buttonOnly || Math.random() < 0.5 ? save : autosave, Math.random() * 30);
    });
  };
  const autosave = (): void => {
    const answer = typed;
    const { dump } = form ?? {};
    dump?.clear();
    dump?.exec();
    // The next one is due as soon as this one is written.
    const waiting = setInterval(() => {
      if (!dump?.timer) return;
      clearInterval(waiting);
      confirmed(answer);
      setTimeout(buttonOnly || Math.random() < 0.5 ? save : autosave, Math.random() * 30);
    }, 1);
  };
  save();
}
