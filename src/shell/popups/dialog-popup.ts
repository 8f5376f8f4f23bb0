import { errorAlert } from '../../api/network/catalogue/notices';
import { cleanMarkup } from '../../core/clean-markup';
import { type FormRecord, find, openPopup, type Popup, readForm } from '../../page-kit';
import { usePhonePickers } from '../../page-kit/date-fields';
import tDialogPopup from './tDialogPopup.hbs';

interface Field {
  /** The control's element id. */
  id?: string;
  /** The caption; beside the box of a "checkbox". */
  title?: string;
}

interface NamedField extends Field {
  /** The member of the form's record that holds the answer. */
  name: string;
}

export type DialogField =
  | (Field & { type: 'label'; text: string })
  | (NamedField &
      (
        | { type: 'text'; placeholder?: string }
        /** As high as `height`, in pixels. */
        | { type: 'textarea'; placeholder?: string; height?: number }
        | { type: 'date' | 'time' }
        /** Gives the key of the chosen text. */
        | { type: 'select'; options: Record<string, string> | readonly string[] }
        /** Gives "1" when it is ticked. */
        | { type: 'checkbox'; checked?: boolean }
      ));

export interface Dialog {
  title: string;
  /** Formatted text above the fields. */
  titleHTML?: string;
  /** The send button's label. */
  sendText: string;
  elements: readonly DialogField[];
}

declare global {
  interface Window {
    /**
     * The dialog that is open, and what it tells its caller. Set `DIALOG_CANCEL` to null before you
     * close a dialog that has done its work.
     */
    MODAL_dialogpopup?: Popup | null;
    DIALOG_SUCCESS?: ((answers: FormRecord) => unknown) | null;
    DIALOG_CANCEL?: (() => void) | null;
  }
}

/**
 * Asks for a few fields. What `onSend` rejects with is told, and until it has ended further taps on the
 * button do nothing. The dialog stays open with what was typed until the caller closes it:
 *
 *     const popup = showDialogPopup(dialog, async ({ reason }) => {
 *       await jobCommands.rejectJob.promise(jobID, { reason: String(reason) });
 *       popup.close();
 *     });
 */
export function showDialogPopup(
  dialog: Dialog,
  onSend: Window['DIALOG_SUCCESS'] = null,
  onCancel: Window['DIALOG_CANCEL'] = null,
  id = '',
): Popup {
  window.MODAL_dialogpopup?.close();
  const popup = openPopup(
    tDialogPopup({
      ...dialog,
      titleHTML: cleanMarkup(dialog.titleHTML ?? ''),
      elements: dialog.elements.map((field) => ({ ...field, is: { [field.type]: true } })),
    }),
  );
  window.MODAL_dialogpopup = popup;
  window.DIALOG_SUCCESS = onSend;
  window.DIALOG_CANCEL = onCancel;

  const { element } = popup;
  const form = find<HTMLFormElement>(element, 'form');
  if (id) element.id = id;
  usePhonePickers(form);
  find(element, '.dialog-close').addEventListener('click', closeDialogPopup);
  let isSending = false;
  form.addEventListener('submit', (event) => {
    event.preventDefault();
    if (isSending) return;
    if (!window.DIALOG_SUCCESS) {
      closeDialogPopup();
      return;
    }
    const sending = window.DIALOG_SUCCESS(readForm(form));
    if (!(sending instanceof Promise)) return;
    isSending = true;
    void sending.catch(errorAlert).finally(() => {
      isSending = false;
    });
  });
  return popup;
}

export function closeDialogPopup(): void {
  window.MODAL_dialogpopup?.close();
  window.MODAL_dialogpopup = null;
  window.DIALOG_CANCEL?.();
}
