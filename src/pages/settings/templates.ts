/** One template for each tab, found by the tab's key. */
import './tSettingsList.hbs';
import './tSettingsGeneral.hbs';
import './tSettingsPhotos.hbs';
import './tSettingsJobs.hbs';
import './tSettingsAccounting.hbs';
import './tSettingsInvoice.hbs';
import './tSettingsQuote.hbs';
import './tSettingsExpenses.hbs';
