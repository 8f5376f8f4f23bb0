import { accountingConnection } from './accounting-connection';
import { accountCommands, accountsLists } from './accounts';
import { assetCommands } from './assets';
import { cardPayments } from './card-payments';
import { companyCommands } from './company';
import { crmCommands, fetchContactDetailsAsync } from './crm';
import { formCommands } from './forms';
import { jobCommands } from './jobs';
import { leadCommands } from './leads';
import { noteCommands } from './notes';
import { schedulerCommands } from './scheduler';
import { settingsCommands } from './settings';
import { getSubmittedForm, getSubmittedFormPromise } from './submitted-form';
import { syncCommands } from './sync';
import { uploadCommands } from './uploads';

/**
 * Every command of the company server, one function each, as `quillaven.api.network.request` offers
 * them. A new command is a line in its family's table.
 */
export const catalogue = {
  ...formCommands,
  getSubmittedForm,
  getSubmittedFormPromise,
  ...uploadCommands,
  ...jobCommands,
  ...leadCommands,
  ...noteCommands,
  scheduler: schedulerCommands,
  crm: { ...crmCommands, ...accountCommands },
  fetchContactDetailsAsync,
  ...accountsLists,
  ...cardPayments,
  settings: settingsCommands,
  ...accountingConnection,
  assets: assetCommands,
  sync: syncCommands,
  ...companyCommands,
};
