import { find } from '../page-kit';
import './tRecordTabs.hbs';

/** Asks for what a tab lists, and shows it. */
type Load = () => unknown;

/** A tab of the page that shows a record. Each such page has a table of its own tabs. */
export interface RecordTab<Subject> {
  /** What the page's `currentTab` calls it. */
  name: string;
  /** Read out in place of the picture on its button. */
  title: string;
  /** Its picture: an `icon-…` of `styles/icons.css`, to be named here too. */
  icon: 'calculator' | 'chart' | 'document' | 'info' | 'message' | 'person' | 'photo' | 'work';
  /** The id of the element that the tab fills. */
  pane: string;
  /** Whether the worker may see it, as `appFlags` tells. A tab without this is there for everybody. */
  isOffered?(): boolean;
  /**
   * Puts the tab's markup into its pane and binds it, as soon as the page opens. What has to be
   * asked for first comes with the function that this gives: it runs whenever people turn to the tab.
   */
  draw(pane: HTMLElement, subject: Subject): Load | undefined;
}

/**
 * Draws the tabs whose buttons (`tRecordTabs`) and panes the page holds. The function that it gives
 * loads the tab of that name.
 */
export function drawTabs<Subject>(
  page: HTMLElement,
  tabs: readonly RecordTab<Subject>[],
  subject: Subject,
): (name: string) => Promise<void> {
  const loads = new Map<string, Load | undefined>();
  for (const { name, pane, isOffered, draw } of tabs) {
    find(page, `.tab-link[href="#${pane}"]`).hidden = isOffered?.() === false;
    loads.set(name, draw(find(page, `#${pane}`), subject));
  }
  return async (name) => void (await loads.get(name)?.());
}
