import { atHour, type Entry } from '../entries.ts';

export const pipelines: Entry[] = [
  { id: 1, title: 'Service contracts' },
  { id: 2, title: 'Installations' },
];

export const leadStatuses: Entry[] = [
  { id: 11, pipelineID: 1, percentage: 20, title: 'New' },
  { id: 12, pipelineID: 1, percentage: 60, title: 'Quoted' },
  { id: 13, pipelineID: 1, percentage: 100, title: 'Won' },
  { id: 21, pipelineID: 2, percentage: 10, title: 'Asked' },
  { id: 22, pipelineID: 2, percentage: 50, title: 'Measured' },
  { id: 23, pipelineID: 2, percentage: 100, title: 'Ordered' },
];

const lead = (id: number, details: Partial<Entry>): Entry => ({
  id,
  leadReference: 'Phone call',
  details: '',
  expectedValue: 0,
  expectedCloseDate: '',
  relatedto: {},
  invoiceID: 0,
  invoiceNumber: '',
  history: [],
  created: atHour(10, -6),
  ...details,
});

export const leads: Entry[] = [
  lead(1301, {
    title: 'Yearly pump service for both houses',
    details: 'Owen wants one price for Rosewood House and Rosewood Gardens.',
    clientID: 702,
    contactID: 802,
    pipelineID: 1,
    status: 11,
    success: 20,
    expectedValue: 4800,
  }),
  lead(1302, {
    title: 'Three-phase power for a second oven',
    leadReference: 'Web site',
    clientID: 703,
    contactID: 804,
    pipelineID: 2,
    status: 22,
    success: 50,
    expectedValue: 7200,
    created: atHour(14, -2),
  }),
];
