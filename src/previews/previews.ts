/** A page for developers. `previews.html#UI/Page/NoFooter` opens one of its previews. */
import { api } from '../api';
import { getTemplate, options } from '../core/templates';
import { myNS, quillaven, quillavenState } from '../namespace';
import { mainView, myApp } from '../page-kit';
import { defaultRecords } from '../records/shared-records';
import { backButtonRouter, closeByEscape } from '../shell/back-button/back-button';
import { setEnvironment } from '../ui/adapters/adapter';
import { storeSampleClients } from './clients';
import { emailAddExtra, emailExtraCallback, showEmailPopup } from './email-popup';
import * as gallery from './gallery';

setEnvironment('test');
// Has to precede the gallery, because opening a view assigns into `myNS.session`.
Object.assign(myNS, defaultRecords());
Object.assign(quillaven, { api });
Object.assign(window, { quillaven, myNS, quillavenState, myApp, mainView });
Object.assign(window, { getTemplate, options });
// Spreads the gallery's exports too, so `openView` and `openHash` can be called as globals.
Object.assign(window, gallery, { showEmailPopup, emailAddExtra, emailExtraCallback });
document.addEventListener('backbutton', backButtonRouter);
document.addEventListener('keydown', closeByEscape);
// Waited for, so that the sample clients are stored before any view opens.
await storeSampleClients();
// Comes last, as it opens at once whatever the address names.
gallery.initFramework7();
