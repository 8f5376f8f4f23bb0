/**
 * Opens and closes the sections of forms and lists, whenever they came into the page. A head's body
 * is the element after it. The heads of tables and repeatable blocks in a form also see to it that
 * there is something to show.
 */
import { form } from '../api/form';
import { on, resizeTextAreas } from '../page-kit';

const OPENING_TIME = 100;

export const isSectionOpen = (head: Element): boolean =>
  head.classList.contains('qv-accordion-item-expanded');

/** Opens or closes a section by its head, whatever state it is in. */
export function showSection(head: Element, isOpen: boolean): void {
  head.classList.toggle('qv-accordion-item-expanded', isOpen);
  bodyOf(head)?.classList.toggle('qv-accordion-visible', isOpen);
  head.querySelector('[aria-expanded]')?.setAttribute('aria-expanded', String(isOpen));
  const button = head.querySelector('.open-button');
  if (button) button.textContent = isOpen ? 'Close' : 'Open';
}

/** Answers whether the section is open now. */
function toggle(head: HTMLElement): boolean {
  const opened = !isSectionOpen(head);
  showSection(head, opened);
  const body = bodyOf(head);
  if (opened && body) setTimeout(() => resizeTextAreas(body), OPENING_TIME);
  return opened;
}

export function accordionToggle(head: HTMLElement): void {
  const body = bodyOf(head);
  const opened = toggle(head);

  if (head.classList.contains('formRow-accordion') && mayBegin(head)) {
    form.events?.formRow.repeat.exec(head);
  }
  const justClosed = head.classList.contains('has-open-button') && !opened;
  if (head.classList.contains('formRepeatable-accordion') && body && !justClosed) {
    showEntry(head, body);
  }
}

function repeatableAccordionToggle(head: HTMLElement, target: Element): void {
  if (target.closest('.button')) return;
  toggle(head);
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

function bodyOf({ nextElementSibling: body }: Element): HTMLElement | null {
  const isBody = body?.matches('.qv-accordion-item-content, .qv-accordion-item-repeatable-content');
  return isBody ? (body as HTMLElement) : null;
}

on(document, 'click', '.qv-accordion-item', (_event, head) => accordionToggle(head));
on(document, 'click', '.qv-accordion-repeatable-item', (event, head) =>
  repeatableAccordionToggle(head, event.target as Element),
);
