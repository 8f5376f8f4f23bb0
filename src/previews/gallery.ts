/** Every piece and screen by itself, in a menu and each under an address of its own. */
import './text-methods';
import { options } from '../core/templates';
import { myNS, quillavenState } from '../namespace';
import { find, mainView, myApp, on } from '../page-kit';
import { defaultSession } from '../records/shared-records';
import { companyID } from './clients';
import { components } from './components';
import { examples } from './examples';
import './gallery.css';
import { menuOf } from './menu';
import tGallery from './tGallery.hbs';
import { Dashboard } from './views/dashboard';
import { FormList } from './views/form-list';
import { JobList } from './views/job-list';
import { JobViewNoInvoice, JobViewWithInvoice } from './views/job-view';
import type { TestView } from './views/view';

/** Screens as a signed-in worker sees them. */
export const testView: Record<string, TestView> = {
  Dashboard,
  FormList,
  JobList,
  JobViewWithInvoice,
  JobViewNoInvoice,
};

/** The rest, by the names under which each is listed. */
const pieces: Record<string, () => void> = { ...examples, ...components };

const { pathname } = location;
let shown = '';

export function initFramework7(): void {
  document.body.innerHTML = tGallery({ menu: menuOf(Object.keys(pieces)) });
  const column = find(document, '.view-left');
  find(column, '#leftListBlock').innerHTML = Object.keys(testView)
    .map(
      (key) =>
        `<li><a class="item" href="#${key}" data-view-key="${key}">${key.splitCapitals()}</a></li>`,
    )
    .join('');

  on(column, 'click', '[data-view-key]', (_event, { dataset: { viewKey = '' } }) => {
    // A preview with links of its own may have led elsewhere.
    if (location.pathname !== pathname) history.replaceState(null, '', pathname);
    location.hash = viewKey;
    openView(viewKey);
  });
  on(column, 'click', '#settings-template', (_event, box) => {
    options.showTemplates = (box as HTMLInputElement).checked;
    openHash();
  });

  const collapse = (event: Event, isCollapsed: boolean): void => {
    event.preventDefault();
    event.stopPropagation();
    column.classList.toggle('view-left-collapse', isCollapsed);
  };
  find(column, '.left-collapse').addEventListener('click', (event) => collapse(event, true));
  on(document, 'click', '.view-left-collapse, .previews-home', (event) => collapse(event, false));
  window.addEventListener('hashchange', () => {
    if (namedView() !== shown) openHash();
  });
  openHash();
}

export function openView(key: string): void {
  shown = key;
  // What the view before has changed about the worker ends with it.
  Object.assign(myNS.session, defaultSession(), { companyID });
  // Components may be looked at off line too, as one of them leaves the page.
  if (!(key in components)) quillavenState.offlineMode = false;
  testView[key]?.open(mainView, myApp);
  pieces[key]?.();
}

/** Opens what the page's address names. */
export function openHash(): void {
  const key = namedView();
  if (key) openView(key);
}

const namedView = (): string | undefined =>
  [...Object.keys(testView), ...Object.keys(pieces)].find(
    (key) => new URL(`#${key}`, location.href).hash === location.hash,
  );
