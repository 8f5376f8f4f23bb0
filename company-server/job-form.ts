import { saveDocument } from './commands/accounts-edit.ts';
import {
  companyTime,
  dayInWords,
  type Entry,
  find,
  fromJSON,
  membersOf,
  now,
  sameId,
} from './entries.ts';
import type { Fields, SampleCompany } from './types.ts';

const FORTNIGHT = 14 * 24 * 3600;

const priorities: Record<string, number> = { Low: 0, Medium: 5, High: 8, Urgent: 10 };

/** What a job keeps as it was typed or picked. */
const ownFields = ['title', 'description', 'jobNumber', 'orderNumber', 'value', 'leadID']
  .concat('crmid', 'contactid', 'assignedTo', 'duration', 'location', 'pickupSiteName', 'zoneID')
  .concat('deliveryLocation', 'deliveryContact', 'deliveryPhone', 'deliveryNotes', 'siteName')
  .concat('invoiceData');

/** What the form's date and time of that name say; 0 for no date. */
export const momentIn = (form: Fields, name: string): number =>
  companyTime(`${form[`${name}Date`]} ${form[`${name}Time`] ?? ''}`) ?? 0;

/** The form names a place by its address, or by its name when it has none. */
const isAt = ({ address1, city, siteName }: Entry, address: string): boolean =>
  address1
    ? address.includes(String(address1)) && address.includes(String(city))
    : address === siteName;

/** A job as the job editor's form tells it. */
export function jobOf(form: Fields, { data }: SampleCompany): Fields {
  const { crmid, jobType, jobForm, safetyForm, webForm, formData, priority } = form;
  const place = data.locations.find(
    (each) => sameId(each.clientID, crmid) && isAt(each, String(form.location)),
  );
  // The forms of the other two kinds stand among the job's own once more.
  const others = { ...(safetyForm as Fields), ...(webForm as Fields) };
  const ownForms = Object.entries((jobForm ?? {}) as Fields).filter(([id]) => !(id in others));
  return {
    ...Object.fromEntries(ownFields.map((name) => [name, form[name] ?? ''])),
    billingName: membersOf(data.clients, crmid).companyName ?? '',
    contactName: membersOf(data.contacts, form.contactid).name ?? '',
    crmlocationid: place?.id ?? 0,
    zone: membersOf(data.zones, form.zoneID).value ?? '',
    jobType: membersOf(data.jobTypes, jobType).name ?? '',
    jobtypeID: jobType,
    priority: priorities[String(priority)] ?? 0,
    dueDate: momentIn(form, 'due'),
    deliveryDate: form.deliveryLocation ? momentIn(form, 'delivery') : 0,
    forms: JSON.stringify(Object.fromEntries(ownForms)),
    safetyForms: JSON.stringify(safetyForm ?? {}),
    webForms: JSON.stringify(webForm ?? {}),
    formData: JSON.stringify(formData ?? {}),
    dateModified: now(),
    deleted: '0',
  };
}

const writtenByType: Record<string, string> = { automatic: 'invoice', automatic2: 'quote' };

/** The document that the editor's choice names, or one written from the template of the job's type. */
export function documentOf(form: Fields, company: SampleCompany): Entry | undefined {
  const { documents, jobTypes } = company.data;
  const invoiceType = writtenByType[String(form.invoiceID)];
  if (!invoiceType) return find(documents, form.invoiceID);
  const { details, lineitems } = fromJSON(membersOf(jobTypes, form.jobType).invoice);
  const { crmid, leadID, location } = form;
  return saveDocument(
    0,
    {
      clientid: crmid,
      leadID,
      addressTo: location,
      status: 1,
      date: dayInWords(now()),
      dueDate: dayInWords(now() + FORTNIGHT),
      ...(details as Fields),
      invoiceType,
      line: lineitems,
    },
    company,
  );
}
