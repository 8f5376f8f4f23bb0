/** The controls of a choice that is on the page, and what they show. */

import { getTemplate } from '../../../shell/templates';
import type { Tapped } from '../../behaviour/choices/choose';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import type { Instance } from '../../types';
import { tellChange } from '../enter-text';
import { listContext, OTHER_COLOUR, SELECTED_COLOUR } from './options';

/** A list, or the input of one option. */
export type Control = HTMLInputElement | HTMLSelectElement;

const nameOf = ({ id, repeatedCount }: Instance): string => `formMultiple_${id}_${repeatedCount}`;

export const listOf = (choice: Instance): HTMLSelectElement | null =>
  document.getElementById(nameOf(choice)) as HTMLSelectElement | null;

const inputOf = (choice: Instance, key: string): HTMLInputElement | null =>
  document.getElementById(`${nameOf(choice)}_${key}`) as HTMLInputElement | null;

const textBeside = (input: HTMLInputElement): string =>
  input.parentElement?.querySelector('.item-inner')?.textContent ?? '';

/** The option that a control stands for; none while a list shows nothing. */
export function tapped(control: Control): Tapped | undefined {
  if (control instanceof HTMLInputElement) {
    return { key: control.value, text: textBeside(control), isOn: control.checked };
  }
  const [option] = control.selectedOptions;
  return option && { key: option.value, text: option.textContent ?? '', isOn: true };
}

/** Chooses an option as if somebody had tapped it. */
export function tap(choice: Instance, key: string): void {
  const input = inputOf(choice, key);
  const list = listOf(choice);
  if (input) input.checked = true;
  else if (list) list.value = key;
  const control = input ?? list;
  if (control) tellChange(control);
}

/** The texts of all options on show, by key. */
export function optionsShown(container: HTMLElement | null): Record<string, string> {
  const controls = container?.querySelectorAll<Control>('.formMultiple-obj') ?? [];
  return Object.fromEntries(
    [...controls].flatMap((control) =>
      control instanceof HTMLSelectElement
        ? Array.from(control.options, ({ value, textContent }) => [value, textContent ?? ''])
        : [[control.value, textBeside(control)]],
    ),
  );
}

export function drawOptions(
  choice: Instance,
  options: Record<string, string>,
  checked: boolean,
): void {
  const element = openForm.formFlat[choice.id];
  const list = listOf(choice);
  if (!element) return;
  if (list instanceof HTMLSelectElement) {
    const added = Object.entries(options).map(([key, text]) => new Option(text, key));
    keepShown(list, () => list.append(...added));
    return;
  }
  const values = Object.entries(options).map(([key, value]) => ({ key, value, checked }));
  const draw = getTemplate(`formObject_formMultiple_${element.content.choiceType}_other`);
  containerOf(choice.id, choice.repeatedCount)
    ?.querySelector('.formMultiple-container')
    ?.insertAdjacentHTML(
      'beforeend',
      draw({ ...listContext(element, choice.repeatedCount), values }),
    );
}

export function removeOption(choice: Instance, key: string): void {
  const list = listOf(choice);
  inputOf(choice, key)?.closest('li, .formMultiple-switch')?.remove();
  const option = list && [...list.options].find(({ value }) => value === key);
  if (option) keepShown(list, () => option.remove());
}

/** A list that shows nothing would turn to its first option whenever its options change. */
function keepShown(list: HTMLSelectElement, change: () => void): void {
  const showsNothing = list.selectedIndex === -1;
  change();
  if (showsNothing) list.selectedIndex = -1;
}

/** Lets a field look as its answer has it. */
export function showChosen(control: Control): void {
  const container = openForm.getContainer(control);
  for (const button of container?.querySelectorAll<HTMLElement>('.formMultiple-switch') ?? []) {
    const isOn = button.querySelector('input')?.checked === true;
    const colour = isOn ? button.getAttribute('active-color') || SELECTED_COLOUR : OTHER_COLOUR;
    button.classList.toggle('active', isOn);
    button.style.backgroundColor = colour;
    button.style.setProperty('--ground', colour);
  }
  const text = document.getElementById(`${control.id}_text`);
  if (text instanceof HTMLInputElement) text.value = tapped(control)?.text ?? '';
}

/** Unticks every option without an event. */
export function showNothing(container: HTMLElement): void {
  for (const control of container.querySelectorAll<Control>('.formMultiple-obj')) {
    if (control instanceof HTMLSelectElement) control.selectedIndex = -1;
    else control.checked = false;
    showChosen(control);
  }
}

/** A list shows an option only when it is chosen: its first would pass for an answer. */
export function mount(inside: HTMLElement): void {
  for (const list of inside.querySelectorAll<HTMLSelectElement>('select.formMultiple-obj')) {
    if (!list.querySelector('[selected]')) list.selectedIndex = -1;
  }
}
