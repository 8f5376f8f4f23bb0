/** What people do with an attachment that the server keeps, from whatever list shows it. */
import { companyCommands } from '../../api/network/catalogue/company';
import { errorAlert } from '../../api/network/catalogue/notices';
import type { Id } from '../../core/values';
import { fillForm, find, GLOBAL_TOAST } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { showDialogPopup } from '../popups/dialog-popup';

interface Named {
  /**
   * A missing, null, empty or `false` name or description shows as an empty box, because the form
   * is filled with `name || ''` and `description || ''`.
   */
  id: Id;
  name?: string | null;
  description?: string | false | null;
}

/** Lets people name it anew. */
export function editAttachment({ id, name, description }: Named, onSaved: () => void): void {
  const dialog = showDialogPopup(
    {
      title: 'Edit Resource',
      sendText: 'Edit',
      elements: [
        { type: 'text', title: 'Name', placeholder: 'Name', name: 'name' },
        {
          type: 'textarea',
          title: 'Description',
          placeholder: 'Description',
          name: 'desc',
          height: 300,
        },
      ],
    },
    async (answers) => {
      const changes = { name: String(answers.name), desc: String(answers.desc) };
      // Trimming serves the test alone: a name of three spaces is refused, while ' Van ' is sent
      // with its spaces. The early return comes before the request and before `dialog.close()`.
      if (changes.name.trim() === '') {
        GLOBAL_TOAST.show('Name must be filled in.');
        return;
      }
      // If the server refuses, the await throws, so the dialog is not closed here and `onSaved` is
      // not called.
      await companyCommands.resource.edit.promise({ id, ...changes });
      dialog.close();
      onSaved();
    },
    null,
    'editresource_popup',
  );
  fillForm(find(dialog.element, 'form'), { name: name || '', desc: description || '' });
}

/**
 * Yes stands first in 'Yes,No' and is answered as 1. Any other answer ends the deletion before the
 * server is asked.
 */
const YES = 1;

/** Takes it from the server, and its row from the lists. */
export async function deleteAttachment(id: Id, onDeleted: () => void): Promise<void> {
  const question = 'Are you sure you wish to overwrite delete this resource?';
  if ((await dialogs.confirm(question, 'Delete?', 'Yes,No')) !== YES) return;
  try {
    await companyCommands.resource.delete.promise(id);
    // The row goes after the server has agreed, so a failed deletion leaves it in place and
    // `onDeleted` is not called.
    document.getElementById(`invoice_attachment_${id}`)?.remove();
  } catch (failure) {
    errorAlert(failure);
    return;
  }
  onDeleted();
}
