import { atHour, type Entry } from '../entries.ts';

export const categories: Entry[] = [
  { id: 71, title: 'Manuals', deleted: '0' },
  { id: 72, title: 'Safety', deleted: '0' },
];

export const subCategories: Entry[] = [
  { id: 711, categoryID: 71, title: 'Hot water', deleted: '0' },
  { id: 712, categoryID: 71, title: 'Switchboards', deleted: '0' },
];

const document = (id: number, name: string, file: string, more: Partial<Entry> = {}): Entry => ({
  id,
  name,
  description: '',
  category: 0,
  categoryID: 0,
  subCategoryID: 0,
  file,
  crmID: 0,
  locationID: 0,
  jobID: 0,
  required: '0',
  dateModified: atHour(9, -200),
  deleted: '0',
  ...more,
});

const incident = (id: number, what: string, sfID: number, when: number, closed = 0): Entry => ({
  id,
  jobID: 0,
  sfID,
  status: closed ? 'closed' : 'open',
  1: what,
  2: when,
  3: closed,
});

/** The company's documents. Those of a client, location or job carry its id; `files/` has their content. */
export const documentFiles: Entry[] = [
  document(4001, 'Hot water units: error codes', 'error-codes.pdf', {
    category: 71,
    categoryID: 71,
    subCategoryID: 711,
    required: '1',
  }),
  document(4002, 'Floor plan', 'rosewood-floor-plan.png', {
    description: 'Ground floor with all stopcocks',
    crmID: 702,
    locationID: 902,
    dateModified: atHour(9, -60),
  }),
  document(4003, 'Labels on switchboards', 'switchboard-labels.pdf', {
    category: 71,
    categoryID: 71,
    subCategoryID: 712,
  }),
  document(4004, 'Working at heights', 'working-at-heights.pdf', {
    category: 72,
    categoryID: 72,
    required: '1',
  }),
  document(4005, 'Tap before the repair', 'tap-before.jpg', { jobID: 2104 }),
  // The app looks these up by name: for the sign-in page, for reports and above each form.
  document(4006, 'app_logo', 'logo.png', { required: '1' }),
  document(4007, 'logo', 'logo.png', { required: '1' }),
  document(4008, 'appform_icon', 'form-header.png', { required: '1' }),
];

/** Registers that the company keeps. Each entry stands under one tab; most come from a form. */
export const registers: Entry[] = [
  {
    id: 81,
    title: 'Incidents',
    firstKey: 'open',
    statusList: [
      { id: 'open', title: 'Open' },
      { id: 'closed', title: 'Closed' },
    ],
    hlistTypes: { 1: '0', 2: '4', 3: '4' },
    headers: { 1: 'What happened', 2: 'When', 3: 'Closed' },
    entries: [
      incident(8101, 'Burst pipe in the store', 40_026, atHour(15, -1)),
      incident(8102, 'Slipped on wet tiles', 40_027, atHour(10, -3)),
      // Its form belongs to a job.
      { ...incident(8103, 'Scratched bath', 0, atHour(9, -9)), jobID: 2104 },
      incident(8104, 'Ladder on uneven ground', 0, atHour(14, -40), atHour(9, -33)),
    ],
  },
];
