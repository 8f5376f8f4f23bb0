import type { Template } from '../../core/templates';
import { type mainView, type myApp, pages } from '../../page-kit';

/** A screen of the app with sample records, without the page object that runs it. */
export interface TestView {
  open(view: typeof mainView, app: typeof myApp): void;
}

/**
 * Gives views of one page: each opening loads the page anew and fills it. What the view before would
 * have filled in is forgotten.
 */
export function viewsOf(name: string, page: Template): (fill: () => void) => TestView {
  let forget = (): void => {};
  return (fill) => ({
    open(view) {
      forget();
      forget = pages.onInit(name, fill);
      view.reloadPage(name, page(), { animate: false });
    },
  });
}
