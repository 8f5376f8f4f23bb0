import { atHour, type Entry } from '../entries.ts';

export const categories: Entry[] = [
  { id: 71, title: 'Manuals', deleted: '0' },
  { id: 72, title: 'Safety', deleted: '0' },
];

export const subCategories: Entry[] = [
  { id: 711, categoryID: 71, title: 'Hot water', deleted: '0' },
  { id: 712, categoryID: 71, title: 'Switchboards', deleted: '0' },
];

/** The company's documents. Those of a client, location or job carry its id. */
export const documentFiles: Entry[] = [
  {
    id: 4001,
    name: 'Hot water units: error codes',
    description: '',
    category: 71,
    categoryID: 71,
    subCategoryID: 0,
    file: 'error-codes.pdf',
    crmID: 0,
    locationID: 0,
    jobID: 0,
    required: '1',
    dateModified: atHour(9, -200),
    deleted: '0',
  },
  {
    id: 4002,
    name: 'Floor plan',
    description: 'Ground floor with all stopcocks',
    category: 71,
    categoryID: 71,
    subCategoryID: 0,
    file: 'rosewood-floor-plan.pdf',
    crmID: 702,
    locationID: 902,
    jobID: 0,
    required: '0',
    dateModified: atHour(9, -60),
    deleted: '0',
  },
];

/** Registers that workers keep together, with their tabs and entries. */
export const registers: Entry[] = [
  {
    id: 81,
    title: 'Incidents',
    firstKey: 'open',
    statusList: { open: 'Open', closed: 'Closed' },
    hlistTypes: { 1: '0', 2: '1' },
    headers: { 1: 'What happened', 2: 'When' },
    entries: [{ id: 8101, status: 'open', 1: 'Slipped on wet tiles', 2: atHour(10, -3) }],
  },
];
