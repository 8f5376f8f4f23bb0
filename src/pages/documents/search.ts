import { find, searchBar } from '../../page-kit';
import { showSection } from '../../shell/collapsible-sections';

const HIDDEN = 'hidden-by-searchbar';

/** Lets people search documents whatever category they are in. The headings give way meanwhile. */
export function searchDocuments(form: HTMLElement, list: HTMLElement): void {
  searchBar(form, (query) => {
    for (const heading of list.querySelectorAll('.qv-accordion-item')) {
      heading.classList.toggle(HIDDEN, query !== '');
    }
    let found = 0;
    for (const row of list.querySelectorAll('.item-search')) {
      const matches = find(row, '.resource-select').textContent.toLowerCase().includes(query);
      row.classList.toggle(HIDDEN, !matches);
      if (!matches) continue;
      found += 1;
      if (query !== '') openAround(row);
    }
    return found;
  });
  // A list that was drawn anew is searched for what stands there already.
  const input = find<HTMLInputElement>(form, 'input');
  if (input.value !== '') input.dispatchEvent(new Event('input', { bubbles: true }));
}

function openAround(row: Element): void {
  for (
    let section = row.closest('.qv-accordion-item-content');
    section;
    section = section.parentElement?.closest('.qv-accordion-item-content') ?? null
  ) {
    if (section.previousElementSibling) showSection(section.previousElementSibling, true);
  }
}
