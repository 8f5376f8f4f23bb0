/*
 * Gathers the sample records of all areas into one object and hands out independent copies of it,
 * enlarged on request. The type is derived from the object, so a new collection added there is
 * part of it at once.
 */
import { accountsSettings, documents, payments } from './accounts.ts';
import {
  assetChanges,
  assetChoices,
  assetColumns,
  assetNotes,
  assets,
  assetTypes,
  attachments,
} from './assets.ts';
import { clients, contacts, locations, notes, zones } from './clients.ts';
import { company, customVariables } from './company.ts';
import { enlarge } from './enlarge.ts';
import { forms } from './forms/index.ts';
import { jobTypes } from './job-types.ts';
import { jobs, maintenance, skips } from './jobs.ts';
import { leadStatuses, leads, pipelines } from './leads.ts';
import { categories, documentFiles, registers, subCategories } from './library.ts';
import { lookupTables } from './lookup-tables.ts';
import { ledgerAccounts, priceList, taxRates } from './price-list.ts';
import { formProfiles, submissions } from './submissions.ts';
import { users } from './users.ts';

/**
 * Built once when the module loads and shared by all calls, so it serves as a template and is not
 * handed out itself.
 */
const data = {
  company,
  customVariables,
  users,
  clients,
  contacts,
  locations,
  zones,
  notes,
  leads,
  leadStatuses,
  pipelines,
  jobs,
  jobTypes,
  maintenance,
  skips,
  documents,
  payments,
  priceList,
  taxRates,
  ledgerAccounts,
  accountsSettings,
  forms,
  submissions,
  formProfiles,
  assets,
  assetTypes,
  assetColumns,
  assetChoices,
  assetNotes,
  attachments,
  assetChanges,
  documentFiles,
  categories,
  subCategories,
  registers,
  lookupTables,
};

/** All that the sample company has on its server. */
export type SampleData = typeof data;

/** A fresh copy of the data, which its owner may change. */
export function sampleData(isLarge: boolean): SampleData {
  // The copy has to be deep, since entries hold nested objects such as form definitions. A
  // function among the data would make structuredClone throw.
  const copy = structuredClone(data);
  // Enlarging works on the copy, so it can't swell the template for later calls.
  return isLarge ? enlarge(copy) : copy;
}
