import { accountingConnection } from './accounting-connection';
import { accounts, accountsLists } from './accounts';
import { assets } from './assets';
import { cardPayments } from './card-payments';
import { company } from './company';
import { crm, fetchContactDetailsAsync } from './crm';
import { forms } from './forms';
import { jobs } from './jobs';
import { leads } from './leads';
import { notes } from './notes';
import { scheduler } from './scheduler';
import { settings } from './settings';
import { getSubmittedForm, getSubmittedFormPromise } from './submitted-form';
import { sync } from './sync';
import { uploads } from './uploads';

/**
 * Every command of the company server, one function each, as `quillaven.api.network.request` offers
 * them. A new command is a line in its family's table.
 */
export const catalogue = {
  ...forms,
  getSubmittedForm,
  getSubmittedFormPromise,
  ...uploads,
  ...jobs,
  ...leads,
  ...notes,
  scheduler,
  crm: { ...crm, ...accounts },
  fetchContactDetailsAsync,
  ...accountsLists,
  ...cardPayments,
  settings,
  ...accountingConnection,
  assets,
  sync,
  ...company,
};
