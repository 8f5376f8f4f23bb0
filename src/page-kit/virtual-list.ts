import { Latest } from '../core/latest';
import { wait } from '../core/wait';
import { elementFrom } from './markup';
import { searchBar } from './search-bar';

interface VirtualListOptions<Item> {
  items: readonly Item[];
  /** About how high a row is. Each takes the height it needs; this counts until it is drawn. */
  rowHeight: number;
  /**
   * Markup of one `<li>`. `previous` is the item shown above it, null at the top. A row that starts
   * a group has the class `last-title` and, in the attribute of that name, the title to put over it.
   */
  renderRow(item: Item, index: number, previous: Item | null): string;
  /**
   * A search bar that leaves the items that match. What stands in it goes on to count when the list
   * gets other items.
   */
  search?: { form: HTMLElement; matches(query: string): (item: Item) => boolean };
}

/** Rows drawn beyond each end of the screen. More are drawn when half of them have been scrolled by. */
const BUFFER = 40;
/** So many of them at a time, between which a slow phone shows the others and takes what people do. */
const BATCH = 5;
const NEXT_BATCH = 20;
/** A search looks up from its items after so many milliseconds, and people type on. */
const SEARCH_STEP = 15;
/** It looks at the clock only every so many items. */
const ITEMS_IN_STEP = 50;

interface DrawnRow {
  element: HTMLElement;
  title?: HTMLElement;
}

/** A list of any length that keeps only the rows around the screen in the document. */
export class VirtualList<Item> {
  items: readonly Item[];
  /** Until the rows that the search bar asks for are there. */
  shown: Promise<unknown> = Promise.resolve();
  readonly #options: VirtualListOptions<Item>;
  readonly #list = document.createElement('ul');
  readonly #scroller: HTMLElement;
  readonly #resizing = new ResizeObserver(() => this.#measureAgain());
  /** Positions of the items that are shown; a "place" below is an index into this list. */
  #shown: readonly number[] = [];
  #heights: number[] = [];
  /** Where each place starts, and last where the list ends. */
  #tops: number[] = [];
  #drawn = new Map<number, DrawnRow>();
  /** The first place that is drawn, and the one after the last. */
  #from = 0;
  #to = 0;
  #nextBatch?: ReturnType<typeof setTimeout>;
  /** Shows what the search bar asks for. */
  readonly #search: () => void;
  /** A search ends with the next one, and with whatever else decides what is shown. */
  readonly #searching = new Latest();

  /** The container gets the list; it stands in a scrolling `page-content`. */
  constructor(container: HTMLElement, options: VirtualListOptions<Item>) {
    this.#options = options;
    this.items = options.items;
    container.replaceChildren(this.#list);
    this.#scroller = container.closest<HTMLElement>('.page-content') ?? container;
    this.#scroller.style.overflowAnchor = 'none';
    this.#scroller.addEventListener('scroll', this.#onScroll, { passive: true });
    const { search } = options;
    this.#search = search
      ? searchBar(search.form, (query) => {
          const found = this.#showMatching(query ? search.matches(query) : isAny);
          this.shown = found;
          return found;
        })
      : () => this.showAll();
    this.#search();
    this.#resizing.observe(this.#scroller);
  }

  replaceAll(items: readonly Item[]): void {
    this.items = items;
    this.#search();
  }

  replace(index: number, item: Item): void {
    this.items = this.items.with(index, item);
    const place = this.#shown.indexOf(index);
    this.#remove(place);
    this.#draw();
  }

  showAll(): void {
    this.showOnly([...this.items.keys()]);
  }

  /** Shows the items at these positions, from the top. */
  showOnly(positions: readonly number[]): void {
    this.#searching.end();
    this.#shown = positions;
    this.#heights = positions.map(() => this.#options.rowHeight);
    this.#tops = runningTotal(this.#heights);
    for (const place of this.#drawn.keys()) this.#remove(place);
    this.#from = 0;
    this.#to = 0;
    this.#scroller.scrollTop = 0;
    this.#draw();
  }

  /** Gives their number; none when something else has been chosen meanwhile. */
  async #showMatching(matches: (item: Item) => boolean): Promise<number | undefined> {
    const signal = this.#searching.begin();
    const found: number[] = [];
    let stepEnd = performance.now() + SEARCH_STEP;
    for (const [position, item] of this.items.entries()) {
      if (matches(item)) found.push(position);
      if (position % ITEMS_IN_STEP > 0 || performance.now() < stepEnd) continue;
      await wait();
      if (signal.aborted) return;
      stepEnd = performance.now() + SEARCH_STEP;
    }
    this.showOnly(found);
    return found.length;
  }

  /** The item at the top of the screen; none while people are at the list's start. */
  get itemAtTop(): Item | undefined {
    const [first] = this.#onScreen();
    return this.#scroller.scrollTop > 0 ? this.items[this.#shown[first] as number] : undefined;
  }

  /** How much of that item lies above the screen. */
  get scrolledPast(): number {
    const row = this.#drawn.get(this.#onScreen()[0])?.element;
    return row ? topOf(this.#scroller) - topOf(row) : 0;
  }

  /** Brings the item at this position to the top of the screen, if it is shown, or so far past it. */
  scrollTo(index: number, past = 0): void {
    const place = this.#shown.indexOf(index);
    if (place === -1) return;
    const top = topOf(this.#scroller);
    this.#scroller.scrollTop += topOf(this.#list) + (this.#tops[place] as number) - top;
    this.#draw();
    // The rows before it may have turned out higher or lower than thought.
    const row = this.#drawn.get(place)?.element;
    if (row) this.#scroller.scrollTop += topOf(row) - top + past;
  }

  #onScroll = (): void => {
    if (!this.#list.isConnected) this.#stop();
    else if (!this.#hasRowsAhead()) this.#draw();
  };

  #hasRowsAhead(): boolean {
    const [first, last] = this.#onScreen();
    const ahead = BUFFER / 2;
    return (
      (this.#from === 0 || this.#from <= first - ahead) &&
      (this.#to === this.#shown.length || this.#to > last + ahead)
    );
  }

  #stop(): void {
    clearTimeout(this.#nextBatch);
    this.#scroller.removeEventListener('scroll', this.#onScroll);
    this.#resizing.disconnect();
  }

  #measureAgain(): void {
    if (!this.#list.isConnected) {
      this.#stop();
      return;
    }
    for (const [place, row] of this.#drawn) this.#heights[place] = heightOf(row);
    this.#tops = runningTotal(this.#heights);
    this.#draw();
  }

  /** The first and the last place that people see. */
  #onScreen(): [first: number, last: number] {
    const above = topOf(this.#scroller) - topOf(this.#list);
    return [this.#placeAt(above), this.#placeAt(above + this.#scroller.clientHeight)];
  }

  /** Draws what is on the screen, and a batch of what is near it. */
  #draw = (): void => {
    const [first, last] = this.#onScreen();
    const start = Math.max(0, first - BUFFER);
    const end = Math.min(this.#shown.length, last + 1 + BUFFER);
    // Rows from elsewhere go, and those around the screen stay.
    const isNear = this.#from <= last + 1 && this.#to >= first;
    const from = isNear ? Math.max(start, Math.min(this.#from, first) - BATCH) : first;
    const to = Math.min(end, (isNear ? Math.max(this.#to, last + 1) : last + 1) + BATCH);
    this.#from = from;
    this.#to = to;
    clearTimeout(this.#nextBatch);
    if (from > start || to < end) this.#nextBatch = setTimeout(this.#draw, NEXT_BATCH);

    const anchor = this.#drawn.get(first)?.element;
    const anchorTop = anchor && topOf(anchor);
    for (const place of this.#drawn.keys()) {
      if (place < from || place >= to) this.#remove(place);
    }
    this.#add(from, to);
    this.#tops = runningTotal(this.#heights);
    this.#list.style.paddingTop = `${this.#tops[from]}px`;
    this.#list.style.paddingBottom = `${(this.#tops.at(-1) ?? 0) - (this.#tops[to] ?? 0)}px`;

    // Rows above the screen may have turned out higher or lower than thought: what is seen stays.
    if (anchor && anchorTop !== undefined) this.#scroller.scrollTop += topOf(anchor) - anchorTop;
  };

  #add(from: number, to: number): void {
    const added: [number, DrawnRow][] = [];
    let next = this.#list.firstElementChild;
    for (let place = from; place < to; place += 1) {
      const existing = this.#drawn.get(place);
      if (existing) {
        next = existing.element.nextElementSibling;
        continue;
      }
      const row = this.#render(place);
      if (row.title) this.#list.insertBefore(row.title, next);
      this.#list.insertBefore(row.element, next);
      this.#drawn.set(place, row);
      added.push([place, row]);
    }
    for (const [place, row] of added) this.#heights[place] = heightOf(row);
  }

  #render(place: number): DrawnRow {
    const index = this.#shown[place] as number;
    const previous = place === 0 ? null : this.items[this.#shown[place - 1] as number];
    const { renderRow } = this.#options;
    const element = elementFrom(renderRow(this.items[index] as Item, index, previous as Item));
    const text = element.classList.contains('last-title') && element.getAttribute('last-title');
    if (!text) return { element };
    const title = document.createElement('li');
    title.className = 'list-group-title';
    title.textContent = text;
    return { element, title };
  }

  #remove(place: number): void {
    const row = this.#drawn.get(place);
    row?.title?.remove();
    row?.element.remove();
    this.#drawn.delete(place);
  }

  /** The place at this distance from the list's top, found by halving. */
  #placeAt(distance: number): number {
    let low = 0;
    let high = Math.max(0, this.#shown.length - 1);
    while (low < high) {
      const middle = Math.ceil((low + high) / 2);
      if ((this.#tops[middle] as number) <= distance) low = middle;
      else high = middle - 1;
    }
    return low;
  }
}

const isAny = (): boolean => true;

const topOf = (element: HTMLElement): number => element.getBoundingClientRect().top;

const heightOf = ({ title, element }: DrawnRow): number =>
  (title?.offsetHeight ?? 0) + element.offsetHeight;

function runningTotal(heights: readonly number[]): number[] {
  const totals = [0];
  let total = 0;
  for (const height of heights) {
    total += height;
    totals.push(total);
  }
  return totals;
}
