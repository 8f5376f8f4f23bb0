/*
 * Opens the e-mail composer with given texts and lets its send button succeed without sending. The
 * popup and the caller's two callbacks are kept on window, so a later call replaces those of an
 * earlier one. The plus button opens a list of clients that is empty here.
 */
import { cleanMessage } from '../core/clean-markup';
import { closePopup, find, on, openPopup, type Popup } from '../page-kit';
import { createVirtualListPopup, VLISTRENDER } from '../shell/list-popup/virtual-list-popup';
import { closeEmailPopup } from '../shell/messages/email-popup';
import tEmailPopup from '../shell/messages/tEmailPopup.hbs';

/** The e-mail composer without a server: whatever is written counts as sent. */
export function showEmailPopup(
  defaultText = '',
  subjectText = '',
  processCB: (() => unknown) | null = null,
  cancelCB: (() => void) | null = null,
  bcc = '',
): Popup {
  // An open composer is closed first, so that its ids don't stand in the document twice.
  closePopup('generic-email-popup');
  const popup = openPopup(tEmailPopup({ bcc }));
  window.MODAL_emailpopup = popup;
  window.EMAIL_CANCEL = cancelCB;
  window.EMAIL_SUCCESS = processCB;

  const { element } = popup;
  // Both texts pass through cleanMessage before they are set as markup.
  find(element, '#emailpopupContent').innerHTML = cleanMessage(defaultText);
  find(element, '#emailpopupSubject').innerHTML = cleanMessage(subjectText);
  on(element, 'click', '#emailAdd', emailAddExtra);
  on(element, 'click', '.email-close', closeEmailPopup);
  on(element, 'click', '.emailpopup-go', () => {
    // Looked up at the moment of the click, so a callback set on window after opening is the one
    // that runs. It runs before the popup closes, and null is skipped.
    window.EMAIL_SUCCESS?.();
    popup.close();
    window.MODAL_emailpopup = null;
  });
  return popup;
}

/** There are no clients to pick from. */
export function emailAddExtra(): void {
  // The close button is handed in as markup, and its click is bound below once the popup exists.
  const { element } = createVirtualListPopup(
    'Clients',
    [],
    '<button type="button" class="link vlist-close-modal">Close</button>',
    VLISTRENDER.renderClientContactListNoSwipe,
  );
  on(element, 'click', '.vlist-client-select', emailExtraCallback);
  on(element, 'click', '.vlist-close-modal', VLISTRENDER.closePopup);
}

export function emailExtraCallback(): void {}
