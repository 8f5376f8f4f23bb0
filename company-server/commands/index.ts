import type { Family } from '../types.ts';
import { accountsFamilies } from './accounts.ts';
import { assets } from './assets.ts';
import { auth } from './auth.ts';
import { companyFamilies } from './company.ts';
import { clientFamilies } from './crm.ts';
import { form } from './form.ts';
import { job } from './job.ts';
import { lead } from './lead.ts';
import { note } from './note.ts';
import { request, upload } from './request.ts';
import { resumeForm } from './resume.ts';
import { scheduler } from './scheduler.ts';
import { security, universal } from './security.ts';
import { integrate, settings } from './settings.ts';
import { sync } from './sync.ts';

/** Every command that the sample company answers, by `type`. */
export const families: Record<string, Family> = {
  auth,
  security,
  universal,
  form,
  'form/resume': resumeForm,
  request,
  upload,
  job,
  scheduler,
  lead,
  note,
  ...clientFamilies,
  ...accountsFamilies,
  settings,
  integrate,
  assets,
  sync,
  ...companyFamilies,
};
