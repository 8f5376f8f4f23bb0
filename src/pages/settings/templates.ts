/** One template for each tab, found by the tab's key. */
import './tSettingsSlider.hbs';
import './tSettingsPhotoSize.hbs';
import './tSettingsPhotoLibrary.hbs';
import './tSettingsNumbering.hbs';
import './tSettingsPeriod.hbs';
import './tSettingsList.hbs';
import './tSettingsGeneral.hbs';
import './tSettingsPhotos.hbs';
import './tSettingsJobs.hbs';
import './tSettingsAccounting.hbs';
import './tSettingsInvoice.hbs';
import './tSettingsQuote.hbs';
import './tSettingsExpenses.hbs';
