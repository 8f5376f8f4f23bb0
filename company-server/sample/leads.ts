import { atHour, type Entry } from '../entries.ts';

export const pipelines: Entry[] = [{ id: 1, title: 'Service contracts' }];

export const leadStatuses: Entry[] = [
  { id: 11, pipelineID: 1, percentage: 20, title: 'New' },
  { id: 12, pipelineID: 1, percentage: 60, title: 'Quoted' },
  { id: 13, pipelineID: 1, percentage: 100, title: 'Won' },
];

export const leads: Entry[] = [
  {
    id: 1301,
    title: 'Yearly pump service for both houses',
    leadReference: 'Phone call',
    details: 'Owen wants one price for Rosewood House and Rosewood Gardens.',
    clientID: 702,
    contactID: 802,
    pipelineID: 1,
    status: 11,
    success: 20,
    expectedValue: 4800,
    expectedCloseDate: '',
    relatedto: {},
    invoiceID: 0,
    invoiceNumber: '',
    history: [],
    created: atHour(10, -6),
  },
];
