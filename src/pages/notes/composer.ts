import { tellFailure } from '../../api/network/catalogue/notices';
import { GLOBAL_TOAST } from '../../page-kit';
import { type DialogField, showDialogPopup } from '../../shell/popups/dialog-popup';
import { sendOnce, tellIfLeft } from '../../shell/send-once';
import { stopCounting } from './phone-call';

interface Draft<Saved> {
  placeholder: string;
  /** Of the box for the note, in pixels. */
  height: number;
  /** What stands around that box. */
  before?: readonly DialogField[];
  after?: readonly DialogField[];
  send(text: string): Promise<Saved>;
  /** Gets the server's answer too. */
  onSaved(text: string, saved: Saved): void;
  onCancel?(): void;
}

/** Lets people write a note. It stays in its box until the server has it. */
export function composeNote<Saved>({
  before = [],
  after = [],
  send,
  onSaved,
  ...draft
}: Draft<Saved>): void {
  stopCounting();
  const { placeholder, height, onCancel } = draft;
  const save = async (text: string): Promise<void> => {
    let saved: Saved;
    try {
      saved = await sendOnce(() => send(text), composer.element);
    } catch (failure) {
      tellFailure(failure);
      return;
    }
    GLOBAL_TOAST.show('Note successfuly saved.');
    tellIfLeft(composer.element, 'records');
    composer.close();
    onSaved(text, saved);
  };
  const box = { type: 'textarea', title: 'Note', id: 'popupNote', name: 'note' } as const;
  const composer = showDialogPopup(
    {
      title: 'Add Note',
      sendText: 'Add Note',
      elements: [...before, { ...box, placeholder, height }, ...after],
    },
    ({ note }) => {
      const text = String(note);
      return text.trim() ? save(text) : GLOBAL_TOAST.show('Note must be filled in.');
    },
    onCancel,
    'cnewnote_popup',
  );
}
