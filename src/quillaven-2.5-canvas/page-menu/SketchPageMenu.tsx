/*
 * Shows the current page's name on a button and, in a popover, a list for opening, renaming and
 * creating pages. Names, pages and the current page are read from the editor through useValue, so
 * changes made elsewhere show up here without a copy to keep in step. Opening and creating switch
 * the page first and fit the camera after, because the camera belongs to the current page. Each
 * row hands its place and the page count to the submenu, which offers the rest.
 */
import {
  type ReactElement,
  type ReactNode,
  type RefObject,
  useEffect,
  useRef,
  useState,
} from 'react';
import {
  PageRecordType,
  type TLPage,
  TldrawUiButton,
  TldrawUiButtonIcon,
  TldrawUiInput,
  TldrawUiPopover,
  TldrawUiPopoverTrigger,
  useEditor,
  useTranslation,
  useValue,
} from 'tldraw';
import { NamedPopoverContent, nameOf } from '../buttons/names';
import { fitCameraToGrid } from '../sheet/fit-camera';
import { PageItemSubmenu } from './PageItemSubmenu';

/**
 * The height of a row in pixels. The rows' offsets, the list's height and the scroll position are
 * all reckoned from it, so they change together.
 */
const ROW = 36;
const WIDTH = 260;

interface Props {
  canDuplicate?: boolean;
  canCreatePage?: boolean;
}

/** Shows the current page's name, and opens the list of all pages. */
export function SketchPageMenu({ canDuplicate = true, canCreatePage = true }: Props): ReactElement {
  const editor = useEditor();
  const name = useValue('page name', () => editor.getCurrentPage().name, [editor]);
  const trigger = useRef<HTMLButtonElement>(null);
  return (
    <TldrawUiPopover id="pages">
      <TldrawUiPopoverTrigger>
        <TldrawUiButton
          ref={trigger}
          type="menu"
          title={name}
          data-testid="page-menu.button"
          className="tlui-page-menu__trigger"
        >
          <div className="tlui-page-menu__name">{name}</div>
          <TldrawUiButtonIcon icon="chevron-down" small />
        </TldrawUiButton>
      </TldrawUiPopoverTrigger>
      <NamedPopoverContent
        name="Pages"
        side="bottom"
        align="start"
        sideOffset={6}
        autoFocusFirstButton={false}
      >
        <PagePanel trigger={trigger}>
          <PageListHeader canCreatePage={canCreatePage} />
          <PageList canDuplicate={canDuplicate} />
        </PagePanel>
      </NamedPopoverContent>
    </TldrawUiPopover>
  );
}

/** As wide as its button was when people opened it, or wider. */
function PagePanel({
  trigger,
  children,
}: {
  trigger: RefObject<HTMLElement | null>;
  children: ReactNode;
}): ReactElement {
  // The initializer runs once for each mounting, so a rename while the panel is open doesn't alter
  // its width. A button 300 pixels wide gives 300, one of 120 gives 260, and a missing one counts
  // as 0 and gives 260 as well.
  const [width] = useState(() => Math.max(WIDTH, trigger.current?.offsetWidth ?? 0));
  // A div can take the focus from code because of its tabIndex of -1, which also keeps it out of
  // the tab order.
  const panel = useRef<HTMLDivElement>(null);
  // Else the first name might have the focus, and a keyboard come up on a tablet.
  useEffect(() => panel.current?.focus(), []);
  return (
    <div ref={panel} tabIndex={-1} className="tlui-page-menu__wrapper" style={{ width }}>
      {children}
    </div>
  );
}

function PageListHeader({ canCreatePage }: { canCreatePage: boolean }): ReactElement {
  const editor = useEditor();
  const translate = useTranslation();
  const isFull = useValue('is full', () => editor.getPages().length >= editor.options.maxPages, [
    editor,
  ]);

  function create(): void {
    // One transaction holds all the steps, so no effect runs between making the page and switching
    // to it. The mark has to come before the page is made, or undoing would not stop just short of
    // it. The id is made up front because both creating and switching need it.
    editor.run(() => {
      editor.markHistory('creating page');
      const id = PageRecordType.createId();
      editor.createPage({ id, name: translate('page-menu.new-page-initial-name') });
      editor.setCurrentPage(id);
      fitCameraToGrid(editor);
    });
  }

  // At the limit the button stays in its place, disabled, and its title gives the reason.
  const title = isFull ? 'page-menu.max-page-count-reached' : 'page-menu.create-new-page';
  return (
    <div className="tlui-page-menu__header">
      <div className="tlui-page-menu__header__title">{translate('page-menu.title')}</div>
      {canCreatePage && (
        <TldrawUiButton
          type="icon"
          data-testid="page-menu.create"
          title={translate(title)}
          disabled={isFull}
          onClick={create}
        >
          <TldrawUiButtonIcon icon="plus" />
        </TldrawUiButton>
      )}
    </div>
  );
}

function PageList({ canDuplicate }: { canDuplicate: boolean }): ReactElement {
  const editor = useEditor();
  const pages = useValue('pages', () => editor.getPages(), [editor]);
  const current = useValue('current page', () => editor.getCurrentPageId(), [editor]);
  const list = useRef<HTMLDivElement>(null);
  const count = pages.length;
  // Runs when the list appears and when the number of pages changes, but not when people merely
  // choose another page, so the list doesn't jump under their click. One row is left in sight
  // above the current page: at place 4 the list scrolls to 36 * 3 = 108. At place 0 the sum is
  // -36, which the browser takes as 0.
  useEffect(() => {
    const place = editor.getPages().findIndex(({ id }) => id === editor.getCurrentPageId());
    list.current?.scrollTo(0, ROW * (place - 1));
  }, [editor, count]);
  return (
    <div
      ref={list}
      data-testid="page-menu.list"
      className="tlui-page-menu__list"
      style={{ height: ROW * count + 4 }}
    >
      {pages.map((page, index) => (
        <div
          key={page.id}
          data-testid="page-menu.item"
          className="sketch-page-row"
          style={{ transform: `translateY(${ROW * index}px)`, zIndex: page.id === current ? 2 : 1 }}
        >
          <SelectPageButton page={page} isCurrent={page.id === current} />
          <PageName page={page} />
          <PageItemSubmenu page={page} index={index} canDuplicate={canDuplicate} count={count} />
        </div>
      ))}
    </div>
  );
}

function SelectPageButton({ page, isCurrent }: { page: TLPage; isCurrent: boolean }): ReactElement {
  const editor = useEditor();
  const translate = useTranslation();
  function open(): void {
    editor.setCurrentPage(page.id);
    fitCameraToGrid(editor);
  }
  return (
    <TldrawUiButton
      type="icon"
      tabIndex={-1}
      title={translate('page-menu.go-to-page')}
      aria-label={`${translate('page-menu.go-to-page')}: ${page.name}`}
      className="sketch-page-check"
      onClick={open}
    >
      <TldrawUiButtonIcon icon={isCurrent ? 'check' : 'none'} />
    </TldrawUiButton>
  );
}

/** Small touch screens have no room for typing in the list. */
function PageName({ page }: { page: TLPage }): ReactElement {
  const editor = useEditor();
  // Both conditions are needed. A tablet wider than 640 pixels gets the text field, and so does a
  // narrow window used with a mouse.
  const isSmallTouchScreen = useValue(
    'is small touch screen',
    () =>
      editor.getInstanceState().isCoarsePointer && editor.getViewportScreenBounds().width <= 640,
    [editor],
  );
  if (!isSmallTouchScreen) return <PageNameInput page={page} />;

  function ask(): void {
    // A cancelled prompt gives null and a cleared one an empty text. Both leave the page's name
    // alone, as does a name that hasn't changed.
    const name = window.prompt('Rename page', page.name);
    if (name && name !== page.name) editor.renamePage(page.id, name);
  }
  return (
    <TldrawUiButton type="normal" className="sketch-page-name" onClick={ask}>
      <span>{page.name}</span>
    </TldrawUiButton>
  );
}

/**
 * The page is renamed with each change of the text, not at the end. The history is marked on focus
 * instead of on each change, so one undo can take back the whole typing. An emptied field names
 * the page New Page, so it isn't left without a name.
 */
function PageNameInput({ page }: { page: TLPage }): ReactElement {
  const editor = useEditor();
  return (
    <TldrawUiInput
      ref={nameOf('Page name')}
      className="tlui-page-menu__item__input"
      defaultValue={page.name}
      shouldManuallyMaintainScrollPositionWhenFocused
      onFocus={() => void editor.markHistory('rename page')}
      onValueChange={(name) => editor.renamePage(page.id, name || 'New Page')}
    />
  );
}
