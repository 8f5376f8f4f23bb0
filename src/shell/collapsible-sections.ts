/**
 * Opens and closes the sections of forms and lists, whenever they came into the page. A head's body
 * is the element after it. The heads of tables and repeatable blocks in a form also see to it that
 * there is something to show.
 */
import { form } from '../api/form';
import { on, resizeTextAreas } from '../page-kit';

const OPENING_TIME = 100;

/** Answers whether the section is open now. */
function toggle(head: HTMLElement, body: HTMLElement | null): boolean {
  const opened = head.classList.toggle('qv-accordion-item-expanded');
  body?.classList.toggle('qv-accordion-visible');
  head.querySelector('[aria-expanded]')?.setAttribute('aria-expanded', String(opened));
  if (opened && body) setTimeout(() => resizeTextAreas(body), OPENING_TIME);
  return opened;
}

export function accordionToggle(head: HTMLElement): void {
  const body = bodyOf(head, 'qv-accordion-item-content');
  const opened = toggle(head, body);
  const hasButton = head.classList.contains('has-open-button');
  const button = hasButton && head.querySelector('.open-button');
  if (button) button.textContent = opened ? 'Close' : 'Open';

  if (head.classList.contains('formRow-accordion') && mayBegin(head)) {
    form.events?.formRow.repeat.exec(head);
  }
  const justClosed = hasButton && !opened;
  if (head.classList.contains('formRepeatable-accordion') && body && !justClosed) {
    showEntry(head, body);
  }
}

function repeatableAccordionToggle(head: HTMLElement, target: Element): void {
  if (target.closest('.button')) return;
  toggle(head, bodyOf(head, 'qv-accordion-item-repeatable-content'));
}

/** The first entry is made when there is none, and shown when none is on show. */
function showEntry(head: HTMLElement, body: HTMLElement): void {
  const { next, back } = form.events?.formRepeatable ?? {};
  const nextButton = body.querySelector<HTMLElement>('.formRepeatable-next');
  const backButton = body.querySelector<HTMLElement>('.formRepeatable-back');
  if (mayBegin(head)) {
    if (nextButton) next?.exec(nextButton);
  } else if (body.getAttribute('repeatpage') === '0' && backButton) {
    back?.exec(backButton);
  }
}

/** Who looks into a form that has been handed in adds nothing to it. */
const mayBegin = (head: HTMLElement): boolean => entriesOf(head) === 0 && !form.recorded;

function entriesOf(head: HTMLElement): number | undefined {
  return form.objects?.formRepeatable.getMax(
    head.getAttribute('form-id') ?? '',
    head.getAttribute('repeatedcount') ?? '',
  );
}

function bodyOf(head: HTMLElement, className: string): HTMLElement | null {
  const body = head.nextElementSibling;
  return body instanceof HTMLElement && body.classList.contains(className) ? body : null;
}

on(document, 'click', '.qv-accordion-item', (_event, head) => accordionToggle(head));
on(document, 'click', '.qv-accordion-repeatable-item', (event, head) =>
  repeatableAccordionToggle(head, event.target as Element),
);
