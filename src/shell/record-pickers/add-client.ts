import { crm } from '../../api/crm';
import type { ClientRecord } from '../../api/db/crm/client';
import { withReport } from '../../api/db/error-report';
import { openPopup, pageObject } from '../../page-kit';
import tGenericPopupExtra from '../popups/tGenericPopupExtra.hbs';
import { getTemplate } from '../templates';

const saveButton = (look: string): string =>
  `<button type="button" class="${look} client-new-save-button">Save</button>`;

/**
 * The form for a new client in a popup, for whoever is about to pick one. The promise has the client
 * once it is saved, before the popup closes; it rejects, without a reason, when that closes first.
 */
export async function addClient(): Promise<ClientRecord> {
  const form = await pageObject('clientnewPage');
  const popup = openPopup(
    tGenericPopupExtra({
      id: 'vlist_newclient',
      title: 'New Client',
      rightHTML: saveButton('link'),
      html: getTemplate('tClientNew')(),
      extraHTML: `<div class="block">${saveButton('button button-fill button-wide')}</div>`,
    }),
  );
  return new Promise((resolve, reject) => {
    void popup.closed.then(() => reject());
    form.saveCallback = async (clientID) => {
      resolve(await withReport(crm.loadClient(clientID)));
      popup.close();
    };
    form.data = {};
    form.init();
  });
}
