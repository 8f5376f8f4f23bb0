/*
 * Turns short plans into the job types of the company. Forms, invoice and recurrence are stored as
 * JSON texts inside the entry, and hours become seconds. Jobs find a type by its exact name and
 * take over its id, so renaming one here without the jobs leaves them with type 0.
 */
import { atHour, type Entry } from '../entries.ts';

interface Plan {
  name: string;
  jobTitle: string;
  description: string;
  color: string;
  hours: number;
  forms: number[];
  safetyForms?: number[];
  lines?: [description: string, quantity: number, unitAmount: number][];
  recurring?: object;
}

/**
 * Forms become keys that equal their values, next to an optional list under safetyForms: type 42
 * gives {"513":513,"514":514,"safetyForms":[512]}. Whole-number keys are written in ascending
 * order, so the order 515, 513 of type 43 is lost. Its 6 hours become 21600.
 */
const jobType = (id: number, plan: Plan): Entry => ({
  id,
  name: plan.name,
  jobTitle: plan.jobTitle,
  description: plan.description,
  color: plan.color,
  forms: JSON.stringify({
    ...Object.fromEntries(plan.forms.map((formID) => [formID, formID])),
    ...(plan.safetyForms && { safetyForms: plan.safetyForms }),
  }),
  safetyRule: '2',
  duration: plan.hours * 3600,
  priority: 5,
  invoice: JSON.stringify(invoiceTemplate(plan.lines)),
  recurring: JSON.stringify(plan.recurring ?? {}),
  dateModified: atHour(9, -120),
  deleted: '0',
});

/**
 * Lines are numbered from 1. A type without lines gets an empty object, stored as "{}".
 */
const invoiceTemplate = (lines: Plan['lines']): object =>
  lines
    ? {
        details: { invoiceType: 1, taxType: 2, currency: 'AUD' },
        lineitems: Object.fromEntries(
          lines.map(([description, quantity, unitAmount], index) => [
            index + 1,
            {
              id: 0,
              item: 0,
              description,
              quantity,
              unitAmount,
              tax: 'OUTPUT',
              account: '200',
              discount: 0,
            },
          ]),
        ),
      }
    : {};

export const jobTypes: Entry[] = [
  jobType(41, {
    name: 'Service call',
    jobTitle: 'Service call',
    description: 'Ring half an hour before you arrive.',
    color: '2c7fb8',
    hours: 1,
    forms: [513],
    lines: [['Call-out and first half hour', 1, 120]],
  }),
  jobType(42, {
    name: 'Inspection',
    jobTitle: 'Yearly inspection',
    description: 'Leave a copy of the report on site.',
    color: '41ab5d',
    hours: 3,
    forms: [513, 514],
    safetyForms: [512],
    recurring: {
      opt: 'on',
      intervalType: '6',
      intervalAmount: 1,
      earlyCreateAmount: 14,
      endDate: { jobs: 5 },
    },
  }),
  jobType(43, {
    name: 'Installation',
    jobTitle: 'Installation',
    description: '',
    color: 'd95f0e',
    hours: 6,
    forms: [515, 513],
    safetyForms: [512],
  }),
];
