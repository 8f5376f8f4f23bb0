import { log_error } from '../api/log-error';
import { failureText } from '../api/network/catalogue/notices';
import type { Failure } from '../api/network/gateway';
import { isOn } from '../core/values';
import { quillavenState } from '../namespace';
import { onNearEnd, searchBar } from '../page-kit';

export interface ServerListOptions<Row> {
  /** Asks for a page, counted from 0, of what the typed text finds. */
  fetch(page: number, text: string): Promise<readonly Row[]>;
  renderRow(row: Row): string;
  /** The rows of a full page. Another number of them means that it was the last. */
  pageSize?: number;
  /** Shown when nothing was found. */
  notFound: HTMLElement;
  searchForm?: HTMLElement;
}

const SEARCH_AFTER = 250;

/**
 * Rows that stay on the server: they come page by page while people scroll, and anew for what they
 * type. Answers that a later search, tab or filter has overtaken are dropped.
 *
 *     const list = new ServerList(element.querySelector('ul'), { fetch, renderRow, notFound });
 *     list.reload();   // after a change of the tab, the filter or the rows themselves
 */
export class ServerList<Row> {
  readonly #rows: HTMLElement;
  readonly #options: ServerListOptions<Row>;
  readonly #scroller: HTMLElement;
  /** Below the rows: a sign that more are coming, or why they don't. */
  readonly #end = document.createElement('div');
  #searchTimer?: ReturnType<typeof setTimeout>;
  /** Rises whenever the list starts anew. */
  #round = 0;

  constructor(rows: HTMLElement, options: ServerListOptions<Row>) {
    this.#rows = rows;
    this.#options = options;
    this.#scroller = rows.closest<HTMLElement>('.page-content') ?? rows;
    this.#end.className = 'list-end';
    rows.after(this.#end);
    if (options.searchForm) {
      searchBar(options.searchForm, () => {
        clearTimeout(this.#searchTimer);
        this.#searchTimer = setTimeout(() => this.#start(), SEARCH_AFTER);
        return undefined;
      });
    }
    this.reload();
  }

  /** Empties the list and asks for its first page. */
  reload(): void {
    clearTimeout(this.#searchTimer);
    this.#rows.replaceChildren();
    this.#start();
  }

  #start(): void {
    this.#round += 1;
    this.#options.notFound.hidden = true;
    void this.#load(0);
  }

  async #load(page: number): Promise<void> {
    if (!this.#rows.isConnected) return;
    const round = this.#round;
    onNearEnd(this.#scroller, null);
    this.#end.innerHTML = '<span class="spinner"></span>';
    if (isOn(quillavenState.offlineMode)) {
      this.#offerAnotherTry(page);
      return;
    }
    const { fetch, searchForm } = this.#options;
    const text = searchForm?.querySelector('input')?.value.trim() ?? '';
    const rows = await fetch(page, text).catch((failure: Failure | Error | undefined) => {
      if (failure instanceof Error) log_error(failure);
      if (round === this.#round) this.#offerAnotherTry(page, failure);
    });
    if (rows && round === this.#round) this.#show(page, rows);
  }

  #show(page: number, rows: readonly Row[]): void {
    const { renderRow, notFound, pageSize = 20 } = this.#options;
    if (page === 0) this.#rows.replaceChildren();
    this.#rows.insertAdjacentHTML('beforeend', rows.map(renderRow).join(''));
    this.#end.replaceChildren();
    notFound.hidden = this.#rows.childElementCount > 0;
    if (rows.length !== pageSize) return;

    onNearEnd(this.#scroller, () => void this.#load(page + 1));
    // Rows that leave room on the screen can't be scrolled.
    if (this.#rows.checkVisibility()) this.#scroller.dispatchEvent(new Event('scroll'));
  }

  #offerAnotherTry(page: number, failure?: Failure | Error): void {
    const button = document.createElement('button');
    button.type = 'button';
    button.className = 'link';
    button.textContent = 'Try again';
    button.addEventListener('click', () => void this.#load(page));
    this.#end.replaceChildren(failureText(failure), button);
  }
}
