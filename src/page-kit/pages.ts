import { Latest } from '../core/latest';
import { elementFrom } from './markup';

export interface Page {
  readonly name: string;
  readonly element: HTMLElement;
  /**
   * Aborted when the page goes. Give it to listeners on the window and to requests, and ask
   * `signal.aborted` before a late answer is shown.
   */
  readonly signal: AbortSignal;
}

type InitHandler = (page: Page) => void;

const initHandlers = new Map<string, Set<InitHandler>>();
const lives = new WeakMap<HTMLElement, AbortController>();
const PAGE = '.page[data-name]';

const navigation = new Latest();

export const pages = {
  /**
   * Begins the way to a page that takes a moment until it can open. The signal ends when people ask for
   * another page meanwhile, or are on one.
   */
  beginNavigation(): AbortSignal {
    return navigation.begin(activePage()?.signal);
  },

  /**
   * Shows a page in the main view in place of the one before. `markup` is one element of class
   * `page`. The page is in the document and its init handlers have run when this returns.
   */
  open(name: string, markup: string, { animate = true } = {}): Page {
    const element = elementFrom(markup);
    element.dataset.name = name;
    element.classList.add('page');
    element.classList.toggle('page-arrives', animate);

    const view = mainViewPages();
    leavePagesIn(view);
    view.replaceChildren(element);
    initPagesIn(view);
    startAtTitle(element);
    return pageOf(element) as Page;
  },

  /** Runs whenever a page of this name has come into the document, in a popup too. */
  onInit(name: string, handler: InitHandler): () => void {
    const handlers = initHandlers.get(name) ?? new Set();
    initHandlers.set(name, handlers.add(handler));
    return () => handlers.delete(handler);
  },
};

/** The page that the main view shows. */
export function activePage(): Page | undefined {
  return pageOf(mainViewPages().querySelector(PAGE));
}

/** The page that an element stands on, in the main view or in a popup. */
export function pageOf(element: Element | null): Page | undefined {
  const page = element?.closest<HTMLElement>(PAGE);
  if (!page) return;
  const life = lives.get(page) ?? new AbortController();
  lives.set(page, life);
  return { name: page.dataset.name as string, element: page, signal: life.signal };
}

/** When what had the focus went with the page before, readers go on at this one's title, and say it. */
export function startAtTitle(page: HTMLElement): void {
  const title = page.querySelector('h1');
  if (!title || document.activeElement !== document.body) return;
  title.tabIndex = -1;
  title.focus({ preventScroll: true });
}

export function initPagesIn(container: HTMLElement): void {
  for (const element of container.querySelectorAll(PAGE)) {
    const page = pageOf(element) as Page;
    for (const handler of initHandlers.get(page.name) ?? []) handler(page);
  }
}

export function leavePagesIn(container: HTMLElement): void {
  for (const page of container.querySelectorAll<HTMLElement>(PAGE)) lives.get(page)?.abort();
}

/** `index.html` brings the main view; a test or a preview without one gets it here. */
function mainViewPages(): HTMLElement {
  const existing = document.querySelector<HTMLElement>('.view-main > .pages');
  if (existing) return existing;
  const view = elementFrom('<div class="view-main"><div class="pages"></div></div>');
  document.body.append(view);
  return view.firstElementChild as HTMLElement;
}
