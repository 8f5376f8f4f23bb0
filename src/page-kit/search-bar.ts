import { on } from './events';
import { find } from './find';

/**
 * Makes a search bar of a form that holds an `<input type="search">`. Without `onSearch` it hides the
 * rows that lack the typed text: those inside `data-search-list`, read in `data-search-in`. The
 * element of class `searchbar-not-found` on the same tab, page or popup shows when no row is left.
 * Gives a function that searches again for what stands there.
 */
export function searchBar(form: HTMLElement, onSearch = filterRows(form)): () => void {
  const input = find<HTMLInputElement>(form, 'input');
  const tell = (found: number | undefined): void => {
    if (found !== undefined) notFoundNotice(form)?.toggleAttribute('hidden', found > 0);
  };
  const search = (): void => {
    form.classList.toggle('searchbar-active', input.value !== '');
    const found = onSearch(input.value.trim().toLowerCase());
    if (found instanceof Promise) void found.then(tell);
    else tell(found);
  };
  on(form, 'input', 'input', search);
  on(form, 'submit', 'form', (event) => {
    event.preventDefault();
    input.blur();
  });
  on(form, 'click', '.searchbar-clear', () => {
    input.value = '';
    search();
    input.focus();
  });
  return search;
}

/** Gets the query, trimmed and in lower case. Tells how many rows are left, if it knows. */
type Search = (query: string) => number | undefined | Promise<number | undefined>;

function filterRows(form: HTMLElement): Search {
  const { searchList = '', searchIn = 'li' } = form.dataset;
  return (query) => {
    const list = (surroundings(form) ?? document).querySelector(searchList);
    let found = 0;
    for (const row of list?.querySelectorAll('li') ?? []) {
      const texts = row.matches(searchIn) ? [row] : row.querySelectorAll(searchIn);
      const matches = [...texts].some((text) => text.textContent?.toLowerCase().includes(query));
      row.classList.toggle('hidden-by-searchbar', !matches);
      if (matches) found += 1;
    }
    return found;
  };
}

function notFoundNotice(form: HTMLElement): HTMLElement | null | undefined {
  return surroundings(form)?.querySelector<HTMLElement>('.searchbar-not-found');
}

const surroundings = (form: HTMLElement): HTMLElement | null => form.closest('.tab, .popup, .page');
