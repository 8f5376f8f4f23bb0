import { form } from '../../api/form';
import {
  activePage,
  backActions,
  leftPanel,
  loadedPage,
  openPopups,
  type Popup,
} from '../../page-kit';
import { dialogs } from '../../platform/dialogs';

/** Something that lies over the page, and what a back press does while it is on top. */
interface Layer {
  isOnTop(): unknown;
  goBack(): void;
}

const topPopup = (): Popup | undefined => openPopups().at(-1);

const isTop = (popup?: Popup | null): boolean => Boolean(popup) && popup === topPopup();

const topMatches = (selector: string): boolean => topPopup()?.element.matches(selector) ?? false;

const leaveItAlone = (): void => {};

const sideDrawer = (): Element | null => document.querySelector('.side-drawer');

const escapeKey = (): Event => new KeyboardEvent('keydown', { key: 'Escape', bubbles: true });

const wayOutOfWait = (): HTMLElement | null => document.querySelector('.preloader-cancel');

/** In the order in which they are asked: the first that is on top takes the press. */
const layers: Layer[] = [
  // Whoever has waited for long stops waiting, and stays where they are.
  { isOnTop: wayOutOfWait, goBack: () => wayOutOfWait()?.click() },
  // The sketch tool is left by its own buttons.
  { isOnTop: () => document.querySelector('.form-sketch'), goBack: leaveItAlone },
  // The newer settings hear the press themselves.
  { isOnTop: () => window.inNewSettings, goBack: leaveItAlone },
  // A side drawer of a newer screen.
  { isOnTop: sideDrawer, goBack: () => sideDrawer()?.dispatchEvent(escapeKey()) },
  { isOnTop: () => leftPanel.isOnTop, goBack: leftPanel.close },
  // The older settings ask about unsaved changes.
  {
    isOnTop: () => isTop(loadedPage('settingsPage')?.popupModal),
    goBack: () => loadedPage('settingsPage')?.closePopup(),
  },
  // A drive is cancelled, a break ends.
  {
    isOnTop: () => isTop(loadedPage('jobeditPage')?.startOnRouteModal),
    goBack: () => loadedPage('jobeditPage')?.leaveTimer(),
  },
  { isOnTop: () => topMatches('.photo-browser-in'), goBack: leavePhotos },
  // What a form opens over itself.
  {
    isOnTop: () => isTop(loadedPage('previewPage')?.modalView),
    goBack: () => loadedPage('previewPage')?.close(),
  },
  { isOnTop: () => isTop(form.securityKeypadModal), goBack: leaveKeypad },
  {
    isOnTop: () => isTop(form.submitModal),
    goBack: () => form.submitCancel?.(),
  },
  {
    isOnTop: () => isTop(loadedPage('canvasAdvancedPage')?.modalView),
    goBack: () => loadedPage('canvasAdvancedPage')?.exit(),
  },
  // A form in a popup asks before it is left.
  { isOnTop: () => topMatches('#popupForm'), goBack: () => loadedPage('formPage')?.exit() },
  // Whoever waits for a lead hears that none was picked.
  {
    isOnTop: () => topMatches('#popup-lead-modal'),
    goBack: () => loadedPage('leadlistPage')?.backButton(),
  },
  // A note or message that was begun goes only once people say so.
  { isOnTop: () => hasText(topPopup()), goBack: () => void dropText(topPopup()) },
  // Any other popup: lists, dialogs, composers, wheels. Only the welcome tour stays.
  { isOnTop: () => topMatches(':not(#quillaven-onboard)'), goBack: () => topPopup()?.close() },
];

const topLayer = (): Layer | undefined => layers.find(({ isOnTop }) => isOnTop());

/** One back press closes the one thing on top; with nothing over the page it leaves the page. */
export function backButtonRouter(press: Event): void {
  press.preventDefault();
  press.stopPropagation();
  const layer = topLayer();
  if (layer) layer.goBack();
  else leavePage(activePage()?.name);
}

/** The Escape key does the same for what lies over the page, and never leaves the page itself. */
export function closeByEscape({ key }: KeyboardEvent): void {
  // A side drawer hears the key by itself.
  if (key === 'Escape' && !sideDrawer()) topLayer()?.goBack();
}

function leavePage(name = ''): void {
  const goBack = backActions[name];
  if (goBack) goBack();
  else void dialogs.alert(name);
}

/** Whether something stands in the box for a note, of a dialog, or for a message. */
function hasText(popup?: Popup): boolean {
  const note = isTop(window.MODAL_dialogpopup) && popup?.element.querySelector('textarea')?.value;
  const message = popup?.element.querySelector('.composer-message [role="textbox"]')?.textContent;
  return Boolean((note || message)?.trim());
}

async function dropText(popup?: Popup): Promise<void> {
  const question = 'Are you sure you wish to exit? Any unsaved data will be lost.';
  if ((await dialogs.confirm(question, 'Exit', 'Yes,No')) === 1) popup?.close();
}

/** A keypad that was opened without a way back keeps people where they are. */
function leaveKeypad(): void {
  if (!form.securityKeypadModalBack) return;
  form.securityKeypadModal?.close();
  form.securityKeypadModal = null;
  form.securityKeypadModalBack = false;
}

function leavePhotos(): void {
  const photos = form.events?.formPhoto?.viewPhotos;
  if (photos) photos.inLoading = false;
  topPopup()?.close();
}
