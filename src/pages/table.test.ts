/*
 * Checks that the page table and the back button agree. The first test opens pages by name,
 * presses back and compares the recorded actions in order. The second searches the source text for
 * page names and looks for those without a back action.
 */
import { expect, test, vi } from 'vitest';
import { backActions, enterPages, pages } from '../page-kit';
import { dialogs } from '../platform/dialogs';
import { backButtonRouter } from '../shell/back-button/back-button';
import { pageTable } from './table';

test('a back press leaves each page as the page itself does', () => {
  const asked: string[] = [];
  // Makes a function that only notes its label, so `asked` ends up as the sequence of what the
  // presses set off.
  const ask = (what: string) => (): void => void asked.push(what);
  const pressOn = (name: string, content = ''): void => {
    pages.open(name, `<div class="page">${content}</div>`);
    document.querySelector('.page a')?.addEventListener('click', ask(`tap the link of ${name}`));
    backButtonRouter(new Event('backbutton'));
  };
  enterPages(pageTable);
  Object.assign(window, {
    dashboardPage: { open: ask('open the menu'), exit: ask('leave the menu') },
    jobeditPage: { exit: ask('leave the job') },
  });

  pressOn('joblist');
  pressOn('jobedit');
  pressOn('dashboard');
  pressOn('jobnew', '<a class="link back jobedit-back"></a>');
  pressOn('clientcontactedit', '<a class="link back contact-edit-back"></a>');
  pressOn('clientlocationedit', '<a class="link back location-edit-back"></a>');
  pressOn('index', '<div id="login-page-sso"><a class="sso-back-button"></a></div>');
  expect(asked).toEqual([
    'open the menu',
    'leave the job',
    'leave the menu',
    'tap the link of jobnew',
    'tap the link of clientcontactedit',
    'tap the link of clientlocationedit',
    'tap the link of index',
  ]);
  const leave = vi.spyOn(history, 'go').mockReturnValue();
  // With neither a panel nor the other sign-on on show, the press leaves the app, which comes down
  // to `history.go`.
  pressOn('index');
  expect(leave).toHaveBeenCalledOnce();

  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  // A name without a row leaves the page where it is and shows its name in an alert.
  pressOn('elsewhere');
  expect(alert).toHaveBeenCalledWith('elsewhere');
  expect(document.querySelector('[data-name=elsewhere]')).not.toBeNull();
});

test('a back press knows each page by the name under which it opens', () => {
  const sources = import.meta.glob<string>(['./**/*.ts', '!./**/*.test.ts'], {
    query: '?raw',
    import: 'default',
    eager: true,
  });
  const names = Object.values(sources).flatMap((source) =>
    [...source.matchAll(/\bpages\.(?:open|onInit)\(\s*'([^']+)'/g)].map(([, name = '']) => name),
  );
  // Guards the search itself: if the pattern found nothing, the last check would pass on an empty
  // list.
  expect(names).toContain('joblist');
  enterPages(pageTable);
  expect(names.filter((name) => !(name in backActions))).toEqual([]);
});
