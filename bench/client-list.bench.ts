/*
 * Times a popup list of 20,000 sample clients from its creation until it is painted and closed
 * again. The floor does the same with a popup of ten names in plain markup.
 */
import { openPopup } from '../src/page-kit';
import { sampleClients } from '../src/previews/sample-rows';
import { createVirtualListPopup, VLISTRENDER } from '../src/shell/list-popup/virtual-list-popup';
import { painted, row, time } from './row';

const SCREENFUL = 10;
const clients = sampleClients(20_000);

row({
  name: 'A list of 20,000 clients on screen',
  unit: 'ms',
  measure: () =>
    time(async () => {
      const { renderClientContactListNoSwipe } = VLISTRENDER;
      createVirtualListPopup('Clients', clients, '', renderClientContactListNoSwipe);
      await painted();
      VLISTRENDER.closePopup();
    }),
  floor: {
    name: 'a popup with ten lines of text',
    // The slice comes before any markup is made, so this time doesn't grow with the number of
    // clients.
    measure: () =>
      time(async () => {
        const names = clients.slice(0, SCREENFUL).map(({ name }) => `<li>${name}</li>`);
        const popup = openPopup(`<div class="popup"><ul>${names.join('')}</ul></div>`);
        await painted();
        popup.close();
      }),
  },
});
