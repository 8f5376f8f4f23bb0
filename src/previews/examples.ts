/*
 * Collects working examples of the older screens in one table, from a name such as "Lists/Tiles"
 * to a function that shows it. Some are written here and others come from neighbouring modules,
 * partly by spreading whole tables, where a repeated name would replace the earlier one. The part
 * before the slash groups the examples, and the accessibility test picks by it, so renaming a
 * group can change what is tested. Most results are reported in a toast, as the examples have no
 * screen to return to.
 */
import { crmCommands } from '../api/network/catalogue/crm';
import { wait } from '../core/wait';
import {
  createPicker,
  GLOBAL_TOAST,
  on,
  openActionSheet,
  openModal,
  openPopup,
  PhotoBrowser,
  pages,
  preloader,
  showActivity,
  showNotification,
} from '../page-kit';
import tIconList from '../pages/tIconList.hbs';
import { tileGrid } from '../pages/tile-grid';
import { createVirtualListPopup, VLISTRENDER } from '../shell/list-popup/virtual-list-popup';
import { writeEmail } from '../shell/messages/write-email';
import { writeSMS } from '../shell/messages/write-sms';
import { createCCExpiryPicker } from '../shell/payment/card-expiry-picker';
import { closeDialogPopup, showDialogPopup } from '../shell/popups/dialog-popup';
import { spawnSecurityPad } from '../shell/popups/security-pad';
import { showAttachments, showManual, showUpload } from './attachments';
import { clientExamples } from './clients';
import { formExamples } from './forms';
import { showClients, showJobs, showServerList } from './lists';
import { pickPosition, showAddressLookup } from './maps';
import { pageBar, popupBar, showPage } from './page-markup';
import { showPayment } from './payment';
import { sampleClients } from './sample-rows';
import { showSync } from './sync-status';

/**
 * Draws a photo as an SVG inside a data address, so no image file is needed. The markup has to be
 * encoded, since its percent signs would otherwise read as escapes. Hue 200 gives a muted blue
 * ground with a paler circle of the same hue.
 */
const picture = (hue: number): string =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="800" height="600"><rect width="800" height="600" fill="hsl(${hue} 40% 45%)"/><circle cx="400" cy="300" r="140" fill="hsl(${hue} 60% 80%)"/></svg>`)}`;

/** One working example of each piece of the older screens, by the names under which it is listed. */
export const examples: Record<string, () => void> = {
  'Lists/20,000 rows': () => showClients(sampleClients(20_000)),
  'Lists/Pick one of 20,000 clients': () => {
    // Kept in a variable because the click handler below closes this very popup.
    const popup = createVirtualListPopup(
      'Clients',
      sampleClients(20_000),
      '<button type="button" class="link vlist-new-client">New</button>',
      VLISTRENDER.renderClientContactListNoSwipe,
    );
    // The popup closes before the toast appears, which names the client by the row's
    // data-clientid.
    on(popup.element, 'click', '.vlist-client-select', (_event, row) => {
      popup.close();
      GLOBAL_TOAST.show(`Client ${row.dataset.clientid}`);
    });
  },
  ...clientExamples,
  ...formExamples,
  'Lists/From the server': showServerList,
  'Lists/Rows with actions, tabs, pull to refresh': showJobs,
  'Fields/In a list': showForm,
  'Sketches/Classic': () => showPage('Classic sketch', '/src/previews/canvas.html'),
  'Promises/Pending': () => showPage('Promises', '/src/previews/promises.html'),
  'Popups/Popup': () => {
    openPopup(
      `<div class="popup">${popupBar('Notes')}<div class="page-content"><div class="block">Called ahead. The gate code is on the job.</div></div></div>`,
    );
  },
  'Popups/Action sheet': () => {
    // The entries carry no handlers; they show how a plain, a bold and a dangerous one look
    // together under a title.
    openActionSheet(
      [
        { text: 'From Library' },
        { text: 'Take Photo', bold: true },
        { text: 'Close Menu', danger: true },
      ],
      'Add a photo',
    );
  },
  'Popups/Question': () => {
    // Custom markup stands beside the text, and the buttons have labels but no handlers, so the
    // typed name is not used.
    openModal({
      title: 'New layer',
      text: 'A name helps to find it again.',
      html: '<label class="field">Name <input name="name"></label>',
      buttons: [{ text: 'Cancel' }, { text: 'Add' }],
    });
  },
  'Popups/Picker': () => {
    // The second column keeps its values apart from what it displays: "8" is shown as "8 am". The
    // toast joins the displayed texts, as in "Monday, 8 am", and not the values.
    const days = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday'];
    createPicker(
      [
        { values: days },
        {
          values: ['8', '9', '10', '11', '12'],
          displayValues: ['8 am', '9 am', '10 am', '11 am', '12 pm'],
        },
      ],
      (_picker, _values, shown) => GLOBAL_TOAST.show(shown.join(', ')),
    ).open();
  },
  'Lists/Tiles': showTiles,
  'Accounts/Take a payment': showPayment,
  'Maps/Pick a position': pickPosition,
  'Maps/Address lookup': showAddressLookup,
  'Files/Attachments': showAttachments,
  'Files/Upload': showUpload,
  'Files/PDF': showManual,
  'Accounts/Card expiry': () => createCCExpiryPicker().open(),
  'Popups/Passcode': () => {
    // The example's passcode is 1234. The pad doesn't judge the digits itself: the first callback
    // closes it on a match and does nothing otherwise, so it stays open.
    spawnSecurityPad(
      (popup, digits) => {
        if (digits === '1234') popup.close();
      },
      () => GLOBAL_TOAST.show('Still locked'),
    );
  },
  'Popups/Dialog': () => {
    // The fields are described as data, one of each kind shown here. Their names, not their
    // titles, are the keys under which the callback gets the answers, so "New Date" arrives as
    // date.
    showDialogPopup(
      {
        title: 'Reschedule',
        sendText: 'Reschedule',
        elements: [
          { type: 'label', title: 'Company', text: 'Harbour Towers' },
          { type: 'date', title: 'New Date', id: 'new-date', name: 'date' },
          { type: 'time', title: 'New Time', id: 'new-time', name: 'time' },
          {
            type: 'select',
            title: 'Reason',
            name: 'reason',
            options: ['Weather', 'Nobody home', 'Parts missing'],
          },
          { type: 'textarea', title: 'Note', name: 'note', placeholder: 'Content', height: 140 },
          { type: 'checkbox', title: 'Tell the client', name: 'tell', checked: true },
        ],
      },
      ({ date }) => {
        // Without a date the toast asks for one and the dialog stays open, with what was entered.
        // Closing is up to this callback.
        GLOBAL_TOAST.show(date ? 'Rescheduled.' : 'Please enter a date.');
        if (date) closeDialogPopup();
      },
    );
  },
  'Messages/E-mail': () => {
    // The message is given as markup and the copy address separately, so the composer opens filled
    // in.
    writeEmail({
      to: 'amy@harbourtowers.example',
      subject: 'Invoice INV-00768',
      message: '<p>Hi Amy,</p><p>Thank you for your order. The invoice is attached.</p>',
      copyTo: 'sam@copperline.example',
      // Sending is left to the caller: the composer hands back its fields, and this passes them on
      // by position, so their order must match the command's. The promise is returned, which lets
      // the composer wait for it.
      send: ({ to, subject, content, bcc }) =>
        crmCommands.sendEmail.promise(1, 0, to, subject, content, bcc),
    });
  },
  'Messages/SMS': () => {
    writeSMS({ to: '+61 412345678', text: 'We are on our way.', contactID: 1 });
  },
  'Files/Photos': () => {
    // Three pictures in the hues 200, 30 and 120 get the indexes 0, 1 and 2. The toolbar's buttons
    // are icons alone, so each has a label for screen readers.
    new PhotoBrowser({
      photos: [200, 30, 120].map((hue, index) => ({ url: picture(hue), index })),
      toolbar:
        '<button type="button" class="link" aria-label="Delete"><i class="icon icon-bin"></i></button><button type="button" class="link" aria-label="Draw"><i class="icon icon-pencil"></i></button>',
    });
  },
  'Notices/Please wait': async () => {
    // show() returns the function that ends this notice. It is kept and called after two seconds,
    // which stand in for real work.
    const done = preloader.show('Saving...');
    await wait(2000);
    done();
  },
  'Notices/Talks to the server': async () => {
    // The same pattern as the preloader, with four seconds to look at the activity sign.
    const done = showActivity();
    await wait(4000);
    done();
  },
  'Notices/Toast': () => GLOBAL_TOAST.show('Email sent.'),
  'Notices/Synchronisation': showSync,
  'Notices/Notification': () => {
    // Carries a hint and a closing time, to show a notification with all its texts filled in.
    showNotification({
      title: 'New job',
      text: 'Leaking tap at Harbour Towers, today 2:30 pm',
      hint: 'Tap to close',
      closeAfter: 8000,
    });
  },
};

/**
 * Shows the field styles together in one list: text, choice, date, resizable notes, a checkbox,
 * chips and buttons. The buttons are of type "button", so pressing them doesn't submit the form
 * and reload the page.
 */
function showForm(): void {
  pages.open(
    'form',
    `<div class="page">${pageBar('New job')}
      <div class="page-content"><form class="list">
        <label class="field">Title <input name="title" value="Leaking tap"></label>
        <label class="field">Priority <select name="priority"><option>Normal</option><option>High</option></select></label>
        <label class="field">Due <input type="date" name="due"></label>
        <label class="field">Notes <textarea class="resizable" name="notes" placeholder="What should the next person know?"></textarea></label>
        <label class="field field-check"><input type="checkbox" name="email" value="1" checked> Send Payment Email</label>
        <div class="block"><span class="chip"><span class="chip-label">Gas</span><button type="button" class="chip-delete" aria-label="Remove"></button></span><span class="chip"><span class="chip-label">Ladder</span></span></div>
        <div class="block"><button type="button" class="button button-fill button-wide">Save</button></div>
        <div class="block"><button type="button" class="button button-wide">Save as template</button></div>
      </form></div></div>`,
  );
}

function showTiles(): void {
  // Maps the title of a tile to the name of its icon; the tiles appear in this order.
  const icons = {
    Quotes: 'document',
    Invoices: 'receipt',
    Payments: 'lock',
    Diary: 'calendar',
  };
  // "Quotes" becomes a tile with the classes "dash-icon icon-document". The link repeats this
  // example's own name, and Payments is disabled to show that state next to the others.
  const tiles = Object.entries(icons).map(([title, icon]) => ({
    title,
    link: '#Lists/Tiles',
    icon: `dash-icon icon-${icon}`,
    class: 'preview-tile',
    disabled: title === 'Payments',
  }));
  // tileGrid arranges the tiles for the template, whose markup is then placed in the page as it
  // is.
  const grid = tIconList(tileGrid(tiles));
  pages.open(
    'tiles',
    `<div class="page">${pageBar('Accounts')}<div class="page-content">${grid}</div></div>`,
  );
}
