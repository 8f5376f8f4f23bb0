import { type Lead, leadCommands } from '../../../api/network/catalogue/leads';
import { type Id, isOn, isSetId } from '../../../core/values';
import { myNS, quillavenState } from '../../../namespace';
import { type FormRecord, fillForm, readForm } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { appFlags } from '../../../records/permissions';
import type { Session } from '../../../records/session';
import { sendOnce, tellIfLeft } from '../../../shell/send-once';
import { saveOnce } from '../../client/save';
import { editor, inEditor } from './state';

/** Goes on to the list of leads, or to what `onSaved` makes of the lead. */
export async function save(onSaved?: (reply: { success: Id }) => unknown): Promise<void> {
  const form = inEditor('#form-newlead');
  const posted = readForm(form);
  if (String(posted.title).trim() === '') {
    void dialogs.alert('Please enter a title.');
    return;
  }
  if (posted.clientType === 'existing' && !isSetId(posted.clientID)) {
    void dialogs.alert('Please select a client.');
    return;
  }
  await saveOnce(
    form,
    async (session) => {
      const bringsClient = posted.clientType === 'new';
      if (bringsClient && clientMade.has(form)) await keepMadeClient(session, posted);
      const reply = await sendOnce(
        () => leadCommands.editLead.for(session, String(posted.id), posted),
        form,
      );
      if (bringsClient) clientMade.add(form);
      if (session.signal.aborted) return;
      // By now the editor may hold another lead.
      if (tellIfLeft(form, 'records')) return;
      // Whatever comes next, a further save changes this lead and makes no second one.
      editor.id = reply.success;
      fillForm(form, { id: reply.success });
      // People come back to it from its quote. Who a new client is, only the server knows.
      if (!bringsClient) Object.assign(editor.leadData, posted, { id: reply.success });
      if (onSaved) onSaved(reply);
      else backButton();
    },
    (text) => window.alert(text),
  );
}

/** Forms that were saved with a new client have made it: saved again, they mustn't make another. */
const clientMade = new WeakSet<HTMLElement>();

async function keepMadeClient(session: Session, posted: FormRecord): Promise<void> {
  const saved: Lead = await leadCommands.loadLead.for(session, String(posted.id));
  const { clientName, contactName } = saved;
  // Not every client has a contact.
  const ids = { clientID: String(saved.clientID), contactID: String(saved.contactID || 0) };
  Object.assign(posted, { clientType: 'existing', clientName, contactName, ...ids });
}

/** Back to the list of leads. When that refuses to open, which it tells by itself, people get the menu. */
export function backButton(): void {
  window.leadlistPage?.open();
  if (isOn(quillavenState.offlineMode) || !appFlags(myNS.flags.PHONE_LEADS)) {
    window.dashboardPage?.open();
  }
}

/** A new lead is saved first. Of a saved one, what people have changed here is left behind. */
export function withSavedLead(act: (leadID: Id) => unknown): void {
  if (isSetId(editor.id)) act(editor.id);
  else void save(({ success }) => act(success));
}
