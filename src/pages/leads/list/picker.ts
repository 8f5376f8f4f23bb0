/*
 * Turns the list into a popup that hands one chosen lead to another screen as a promise. The
 * promise's two handlers and the popup lie in the shared state: pick settles it with an id, while
 * backButton or the closing of the popup rejects it.
 */
import { type Id, isOn } from '../../../core/values';
import { myNS, quillavenState } from '../../../namespace';
import { closePopup, openPopup } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { appFlags } from '../../../records/permissions';
import { state } from './state';
import tLeadModalContent from './tLeadModalContent.hbs';

const POPUP = 'popup-lead-modal';

/** Tells people why they can't see any leads, if they can't. */
export function isRefused(): boolean {
  if (isOn(quillavenState.offlineMode)) {
    void dialogs.alert('Unable to view Leads in offline mode.', 'Offline Mode');
    return true;
  }
  if (appFlags(myNS.flags.PHONE_LEADS)) return false;
  void dialogs.alert('You do not have the required permission to access Leads.', 'Error');
  return true;
}

/** Lets people pick a lead. Rejects, without a reason, on every other way out. */
export function openModalPicker(): Promise<Id> {
  return new Promise((resolve, reject) => {
    Object.assign(state, { inModal: false, promise: { resolve, reject } });
    if (isRefused()) {
      reject();
      return;
    }
    Object.assign(state, { inModal: true, clientID: 0, leadStatusID: 'all' });
    closePopup(POPUP);
    const popup = openPopup(tLeadModalContent());
    state.modalObject = popup;
    void popup.closed.then(() => {
      // A newer popup may have taken this one's place by now, and closing through the state would
      // then shut that one.
      if (state.modalObject === popup) closeModal();
      reject();
    });
  });
}

export function closeModal(): void {
  const { modalObject } = state;
  // The state is emptied before the popup closes, so the handler on its closing finds another
  // value and doesn't come back here.
  Object.assign(state, { inModal: false, modalObject: undefined });
  modalObject?.close();
}

export function pick(leadID: Id): void {
  // Resolves before closing, since closing rejects the same promise and the first settlement
  // stands.
  state.promise?.resolve(leadID);
  closeModal();
}

/** Nothing is picked. */
export function backButton(): void {
  state.promise?.reject();
  closeModal();
}
