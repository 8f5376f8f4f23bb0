import { log_error } from '../api/base/log-error';
import { failureText } from '../api/network/catalogue/notices';
import type { Failure } from '../api/network/gateway';
import { Latest } from '../core/latest';
import { isOn } from '../core/values';
import { quillavenState } from '../namespace';
import { find, searchBar } from '../page-kit';

interface ServerListOptions<Row> {
  /** Asks for a page, counted from 0, of what the typed text finds. */
  fetch(page: number, text: string): Promise<readonly Row[]>;
  /** Markup of one `<li>`. */
  renderRow(row: Row): string;
  /** The rows of a full page. Another number of them means that it was the last. */
  pageSize?: number;
  searchForm?: HTMLElement;
}

const SEARCH_AFTER = 250;

/** How far below the screen the end of the rows may be when the next page is asked for. */
const NEAR = '50%';

/** In place of such a list. */
export const OFF_LINE =
  "You are working in offline mode. This list is kept on your company's server and can't be shown now.";

/** While rows are on their way. */
export const SPINNER = '<span class="spinner"></span>';

/**
 * Rows that stay on the server: they come page by page while people scroll, and anew for what they
 * type. Answers that a later search, tab or filter has overtaken are dropped.
 *
 *     const list = new ServerList(find(page, '.page-content'), { fetch, renderRow, searchForm });
 *     list.reload();          // at first, and after a change of the filter or of the rows themselves
 *     list.clear();           // before that, when the rows on screen belong to another tab
 */
export class ServerList<Row> {
  readonly #options: ServerListOptions<Row>;
  readonly #rows: HTMLElement;
  /** Below the rows: a sign that more are coming, or why they don't. */
  readonly #end: HTMLElement;
  readonly #notFound: HTMLElement | null;
  readonly #scroller: HTMLElement | null;
  /** Hears when people come near the end, and again only after they have been elsewhere. */
  readonly #atEnd: IntersectionObserver;
  #searchTimer?: ReturnType<typeof setTimeout>;
  /** What the rows on screen were searched for. */
  #text = '';
  /** The page that was asked for last. */
  #page = 0;
  #isLoading = false;
  readonly #showing = new Latest();
  /** Ends when the list begins anew. */
  #signal = this.#showing.begin();

  /** The section holds a `<ul>`, a `list-end` and, if people are to be told, a `searchbar-not-found`. */
  constructor(section: HTMLElement, options: ServerListOptions<Row>) {
    this.#options = options;
    this.#rows = find(section, 'ul');
    this.#end = find(section, '.list-end');
    this.#notFound = section.querySelector('.searchbar-not-found');
    this.#scroller = section.closest('.page-content');
    this.#atEnd = new IntersectionObserver(
      (changes) => {
        if (changes.at(-1)?.isIntersecting && !this.#isLoading)
          void this.#load(this.#page + 1, false);
      },
      { root: this.#scroller, rootMargin: `0px 0px ${NEAR}` },
    );
    if (options.searchForm) {
      searchBar(options.searchForm, () => {
        this.search();
        return undefined;
      });
    }
  }

  /** Asks for the first page. Its rows take the place of those on screen. */
  reload(): void {
    this.load(0, true);
  }

  /** The same once people pause in their typing. */
  search(): void {
    clearTimeout(this.#searchTimer);
    this.#searchTimer = setTimeout(() => this.reload(), SEARCH_AFTER);
  }

  /** Asks for any page. Its rows follow those on screen, unless the list begins anew with them. */
  load(page: number, isNew: boolean): void {
    if (isNew) this.#begin();
    void this.#load(page, isNew);
  }

  /** Takes a page that came with something else. */
  show(rows: readonly Row[], isNew = true): void {
    if (isNew) this.#begin();
    this.#take(isNew ? 0 : this.#page, rows, isNew);
  }

  append(rows: readonly Row[]): void {
    this.#rows.insertAdjacentHTML('beforeend', rows.map(this.#options.renderRow).join(''));
  }

  clear(): void {
    this.#rows.replaceChildren();
  }

  #begin(): void {
    clearTimeout(this.#searchTimer);
    this.#signal = this.#showing.begin();
    this.#isLoading = false;
    this.#text = this.#options.searchForm?.querySelector('input')?.value.trim() ?? '';
  }

  async #load(page: number, isNew: boolean): Promise<void> {
    if (!this.#rows.isConnected) return;
    if (this.#notFound) this.#notFound.hidden = true;
    if (isOn(quillavenState.offlineMode)) {
      this.#stop(OFF_LINE);
      return;
    }
    const signal = this.#signal;
    this.#isLoading = true;
    this.#end.innerHTML = SPINNER;
    try {
      const rows = await this.#options.fetch(page, this.#text);
      if (!signal.aborted) this.#take(page, rows, isNew);
    } catch (failure) {
      log_error((failure as Failure | undefined)?.msg ?? failure);
      if (signal.aborted) return;
      this.#atEnd.disconnect();
      offerAnotherTry(this.#end, () => this.#load(page, isNew), failure);
    }
  }

  /** Some servers have nothing in place of an empty page, or a record in place of a list. */
  #take(page: number, sent: readonly Row[] | null | undefined, isNew: boolean): void {
    const rows = Object.values(sent ?? []);
    if (isNew) {
      this.clear();
      this.#scroller?.scrollTo(0, 0);
    }
    this.append(rows);
    this.#page = page;
    this.#isLoading = false;
    const isEmpty = this.#rows.childElementCount === 0;
    if (this.#notFound) this.#notFound.hidden = !isEmpty;
    // Behind a full page may be nothing yet: whoever comes back to the end looks again.
    if (rows.length === 0 && !isEmpty) return;
    if (rows.length === (this.#options.pageSize ?? 20)) this.#watchEnd();
    else this.#stop();
  }

  /** Also fills a screen that is higher than a page of rows. */
  #watchEnd(): void {
    this.#end.innerHTML = SPINNER;
    this.#atEnd.disconnect();
    this.#atEnd.observe(this.#end);
  }

  #stop(reason = ''): void {
    this.#atEnd.disconnect();
    this.#end.textContent = reason;
  }
}

/** Below a list: why its rows don't come, and a way to ask for them again. */
export function offerAnotherTry(end: HTMLElement, again: () => unknown, failure?: unknown): void {
  const button = document.createElement('button');
  button.type = 'button';
  button.className = 'link';
  button.textContent = 'Try again';
  button.addEventListener('click', () => void again());
  end.replaceChildren(failureText(failure), button);
}
