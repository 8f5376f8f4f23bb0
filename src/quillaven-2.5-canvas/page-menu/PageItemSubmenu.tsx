/*
 * Shows the menu of one row in the page list, for duplicating, moving and deleting its page. The
 * parent supplies the page's place and the number of pages, and these decide which entries appear:
 * the first page can't go up, the last can't go down, and a sole page can't be deleted.
 * Duplicating and deleting mark the history before they change anything, so that undoing stops
 * there, while moving is left wholly to a helper.
 */
import type { ReactElement } from 'react';
import {
  PageRecordType,
  type TLPage,
  TldrawUiButton,
  TldrawUiButtonIcon,
  TldrawUiDropdownMenuContent,
  TldrawUiDropdownMenuRoot,
  TldrawUiDropdownMenuTrigger,
  TldrawUiMenuContextProvider,
  TldrawUiMenuGroup,
  TldrawUiMenuItem,
  useEditor,
  useTranslation,
} from 'tldraw';
import { movePage } from './move-page';

/**
 * The index counts from 0 and must be the page's place in the list that count measures. With a
 * count of 3, index 0 offers moving down, 1 offers both ways and 2 offers moving up.
 */
interface Props {
  page: TLPage;
  index: number;
  count: number;
  canDuplicate: boolean;
}

/** What people can do with one page of the list. */
export function PageItemSubmenu({ page, index, count, canDuplicate }: Props): ReactElement {
  const editor = useEditor();
  const translate = useTranslation();

  function duplicate(): void {
    // This method isn't the kit's own: installMarkHistory must have put it on the editor before
    // the menu is used.
    editor.markHistory('creating page');
    editor.duplicatePage(page.id, PageRecordType.createId());
  }
  function remove(): void {
    editor.markHistory('deleting page');
    editor.deletePage(page.id);
  }

  // Gives a translation key and not a text. The name move-up becomes page-menu.submenu.move-up,
  // which the menu item translates.
  const label = (name: string): string => `page-menu.submenu.${name}`;
  return (
    <TldrawUiDropdownMenuRoot id={`page item submenu ${index}`}>
      <TldrawUiDropdownMenuTrigger>
        <TldrawUiButton
          type="icon"
          title={translate('page-menu.submenu.title')}
          aria-label={`${translate('page-menu.submenu.title')}: ${page.name}`}
        >
          <TldrawUiButtonIcon icon="dots-vertical" small />
        </TldrawUiButton>
      </TldrawUiDropdownMenuTrigger>
      <TldrawUiDropdownMenuContent side="right" align="start" alignOffset={0} sideOffset={-4}>
        <TldrawUiMenuContextProvider type="menu" sourceId="page-menu">
          <TldrawUiMenuGroup id="modify">
            {canDuplicate && (
              <TldrawUiMenuItem
                id="duplicate"
                label={label('duplicate-page')}
                onSelect={duplicate}
                disabled={count >= editor.options.maxPages}
              />
            )}
            {index > 0 && (
              <TldrawUiMenuItem
                id="move-up"
                label={label('move-up')}
                onSelect={() => movePage(editor, page.id, index, index - 1)}
              />
            )}
            {index < count - 1 && (
              <TldrawUiMenuItem
                id="move-down"
                label={label('move-down')}
                onSelect={() => movePage(editor, page.id, index, index + 1)}
              />
            )}
          </TldrawUiMenuGroup>
          {count > 1 && (
            <TldrawUiMenuGroup id="delete">
              <TldrawUiMenuItem id="delete" label={label('delete')} onSelect={remove} />
            </TldrawUiMenuGroup>
          )}
        </TldrawUiMenuContextProvider>
      </TldrawUiDropdownMenuContent>
    </TldrawUiDropdownMenuRoot>
  );
}
