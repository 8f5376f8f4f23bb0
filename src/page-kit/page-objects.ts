/** Pages load when they are first opened. Each goes by a global name: `window.joblistPage.open()`. */
import type { PageObjects } from '../namespace';
import { loadPart } from './load-part';
import { pages } from './pages';
import { waitFor } from './preloader';

interface PageObject {
  // biome-ignore lint/suspicious/noExplicitAny: each page says itself what it opens with.
  open(...given: any[]): unknown;
}

type Load = () => Promise<PageObject>;

/** A row of the table of pages. */
export interface PageRow {
  load: Load;
  /** What a back press does on the page, by the page's name in the main view. */
  back?: Record<string, () => void>;
}

export const backActions: NonNullable<PageRow['back']> = {};

export function enterPages(table: Record<string, PageRow>): void {
  for (const [name, { load, back }] of Object.entries(table)) {
    Object.assign(window, { [name]: new StandIn(name, load) });
    Object.assign(backActions, back);
  }
}

/** Has a page's global name until its code is there. */
class StandIn implements PageObject {
  private loading?: Promise<PageObject>;

  constructor(
    private readonly name: string,
    private readonly load: Load,
  ) {}

  /** Opens the page once it is loaded, unless the person has gone elsewhere by then. */
  readonly open = async (...given: unknown[]): Promise<unknown> => {
    const signal = pages.beginNavigation();
    const page = await this.page().catch(() => undefined);
    return signal.aborted ? undefined : page?.open(...given);
  };

  page(): Promise<PageObject> {
    this.loading ??= this.fetch().catch((error) => {
      this.loading = undefined;
      throw error;
    });
    return this.loading;
  }

  private async fetch(): Promise<PageObject> {
    const page = await loadPart(this.load);
    Object.assign(window, { [this.name]: page });
    return page;
  }
}

/**
 * The whole object of a page, loaded if need be: for whoever sets or calls more than `open`. Until it is
 * there nobody can tap anything, a second time least of all. When it can't be had, the person has been
 * told by the time the promise rejects.
 */
export async function pageObject<Name extends keyof PageObjects>(
  name: Name,
): Promise<PageObjects[Name]> {
  const page: PageObject | undefined = window[name];
  if (!page) throw new Error(`There is no ${name}.`);
  if (!(page instanceof StandIn)) return page as PageObjects[Name];
  return waitFor(page.page()) as Promise<PageObjects[Name]>;
}

/** Loads a page before anybody asks for it. */
export async function loadAhead(name: keyof PageObjects): Promise<void> {
  const page: PageObject | undefined = window[name];
  if (page instanceof StandIn) await page.page().catch(() => {});
}

/** The object of a page if it is loaded; asking loads nothing. */
export function loadedPage<Name extends keyof PageObjects>(
  name: Name,
): PageObjects[Name] | undefined {
  const page: PageObject | undefined = window[name];
  return page instanceof StandIn ? undefined : (page as PageObjects[Name] | undefined);
}
