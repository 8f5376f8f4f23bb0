/** The list of rows under a lookup field. There is one; it moves to the field that is being searched. */
import { find } from '../../page-kit';
import { inputOf, type TextInput } from '../fields/formText/input';
import type { Instance } from '../types';
import { belowCaret } from './caret';
import './result-list.css';
import searchableTemplate from './searchableTemplate.hbs';
import searchableTemplate_list from './searchableTemplate_list.hbs';
import searchableTemplate_listLoop from './searchableTemplate_listLoop.hbs';
import type { Line } from './tables';

export interface ListedRow {
  /** What a tap on it gives back. */
  value: string;
  title: unknown;
  lines: Line[];
}

const HEIGHTS = { least: 60, most: 250 };
/** Between the list and the keyboard. */
const GAP = 8;
/** The most that stays in sight above the list of what is being written. */
const WRITTEN = 72;

document.body.insertAdjacentHTML('beforeend', searchableTemplate());
const box = document.body.lastElementChild as HTMLElement;
const entries = find(box, '.searchable_entries');
const list = find(box, '#searchable_entries');

/** The lookup that has the list. */
let opened: { field: Instance; input: TextInput; end: AbortController } | undefined;

const isLong = (input: TextInput): boolean => input instanceof HTMLTextAreaElement;

const isOpenFor = (field: Instance): boolean => opened?.field === field;

export const resultList = {
  /** Puts the list under a field; one that isn't drawn gets none. */
  open(field: Instance): void {
    const input = inputOf(field.id, field.repeatedCount);
    if (!input) return;
    if (!isOpenFor(field) || opened?.input !== input) {
      resultList.close();
      const end = new AbortController();
      opened = { field, input, end };
      document.addEventListener('click', closeBeside, { signal: end.signal });
      document.addEventListener('focusin', closeBeside, { signal: end.signal });
      // The phone's keyboard takes its room from the page.
      window.addEventListener('resize', place, { signal: end.signal });
      for (const part of [input, box]) {
        part.addEventListener('keydown', moveByKey as EventListener, { signal: end.signal });
      }
      // It stands behind the last question; screen readers find it after its own.
      input.closest('.object-container')?.setAttribute('aria-owns', box.id);
      // In a text of several lines it would lie over what is being written.
      if (isLong(input)) input.addEventListener('input', hideBox, { signal: end.signal });
    }
    box.hidden = false;
    place();
  },

  /** Says that it searches. The list keeps its height, since most searches take no time. */
  wait(field: Instance): void {
    const height = entries.offsetHeight;
    resultList.tell(field, 'Searching...');
    entries.style.minHeight = `${height}px`;
  },

  /** Says how the search goes. */
  tell(field: Instance, text: string): void {
    if (isOpenFor(field)) fill(searchableTemplate_list({ value: 0, text }));
  },

  show(field: Instance, items: ListedRow[]): void {
    const { id, repeatedCount: rc } = field;
    if (isOpenFor(field)) fill(searchableTemplate_listLoop({ id, rc, items }));
  },

  /** Hides the list until there is something to show again. */
  hide(field: Instance): void {
    if (isOpenFor(field)) hideBox();
  },

  close(field?: Instance): void {
    if (field && !isOpenFor(field)) return;
    if (box.querySelector(':focus-visible')) opened?.input.focus();
    opened?.input.closest('.object-container')?.removeAttribute('aria-owns');
    opened?.end.abort();
    opened = undefined;
    hideBox();
    list.replaceChildren();
  },

  /** Takes the list out of a form that is left. */
  reset(): void {
    resultList.close();
    document.body.append(box);
  },
};

function hideBox(): void {
  box.hidden = true;
}

function fill(markup: string): void {
  list.innerHTML = markup;
  entries.style.minHeight = '';
  box.hidden = false;
  place();
}

/**
 * The down key or Tab leads from the field into the list, the arrow keys from row to row, Tab on to the
 * next question, Escape back to the field.
 */
function moveByKey(press: KeyboardEvent): void {
  const rows = [...list.querySelectorAll('button')];
  const place = rows.indexOf(document.activeElement as HTMLButtonElement);
  const { key, shiftKey } = press;
  if (!opened || box.hidden) return;
  // There the arrow keys move the caret.
  const isInText = place < 0 && isLong(opened.input);
  if (key === 'Escape') {
    press.stopPropagation();
    resultList.close();
  } else if (key === 'Tab' && (place >= 0 || shiftKey)) {
    // The browser goes on from here.
    opened.input.focus();
  } else if (key === 'Tab' || (!isInText && (key === 'ArrowDown' || key === 'ArrowUp'))) {
    const next = place + (key === 'ArrowUp' ? -1 : 1);
    const target = next < 0 ? opened.input : rows[next];
    if (target) press.preventDefault();
    target?.focus();
  }
}

/** Closes the list when people go on to something else. */
function closeBeside({ target }: Event): void {
  if (target !== opened?.input && !box.contains(target as Node)) resultList.close();
}

/** Puts the list under its field and both into sight. It scrolls with the form. */
function place(): void {
  const form = document.getElementById('formPage_content');
  if (!form || !opened || box.hidden) return;
  if (box.parentElement !== form) form.append(box);
  const { input } = opened;
  const frame = form.getBoundingClientRect();
  const field = input.getBoundingClientRect();
  const below = isLong(input) ? belowCaret(input) : field.height;
  box.style.top = `${field.top - frame.top + form.scrollTop + below}px`;
  box.style.width = `${field.width}px`;
  // Under a narrow column of a table the list is wider than that, and under the last one it would be cut off.
  const left = Math.min(field.left - frame.left, form.clientWidth - box.offsetWidth);
  box.style.left = `${Math.max(left, 0)}px`;

  // What a field keeps clear of at the top is the band of its section.
  const band = Number.parseFloat(getComputedStyle(input).scrollMarginTop) || 0;
  const heading = entries.offsetTop;
  const written = Math.min(below, WRITTEN);
  const room = form.clientHeight - band - written - heading - GAP;
  entries.style.maxHeight = `${Math.min(Math.max(room, HEIGHTS.least), HEIGHTS.most)}px`;
  const { top, bottom } = box.getBoundingClientRect();
  const hidden = bottom + GAP - frame.bottom;
  const spare = top - written - band - frame.top;
  if (hidden > 0) form.scrollTop += Math.min(hidden, spare);
}
