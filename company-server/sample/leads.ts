/*
 * Supplies sample leads together with the pipelines and statuses they point to. The records are
 * linked by plain ids: a lead names its pipeline and its status, and each status names its own
 * pipeline. Small builders fill in the common fields and place the dates relative to a day offset.
 */
import { atHour, type Entry } from '../entries.ts';

export const pipelines: Entry[] = [
  { id: 1, title: 'Service contracts' },
  { id: 2, title: 'Installations' },
];

/**
 * A lead's `success` repeats the percentage of its status by hand: status 12 has 60, and so has
 * lead 1303. Change both together, and keep the lead's `pipelineID` equal to that of its status.
 */
export const leadStatuses: Entry[] = [
  { id: 11, pipelineID: 1, percentage: 20, title: 'New' },
  { id: 12, pipelineID: 1, percentage: 60, title: 'Quoted' },
  { id: 13, pipelineID: 1, percentage: 100, title: 'Won' },
  { id: 21, pipelineID: 2, percentage: 10, title: 'Asked' },
  { id: 22, pipelineID: 2, percentage: 50, title: 'Measured' },
  { id: 23, pipelineID: 2, percentage: 100, title: 'Ordered' },
];

/**
 * The date is cut from the UTC form, so an hour near midnight could land on a neighbouring day;
 * noon keeps well away from both ends.
 */
const dayIn = (days: number): string =>
  new Date(atHour(12, days) * 1000).toISOString().slice(0, 10);

/**
 * The `%s` marks stay unfilled in `history`; the name travels beside it and the other details as
 * JSON text, '{}' when there are none.
 */
const told = (idtype: number, history: string, name: string, days: number, extra = {}): object => ({
  idtype,
  history,
  name,
  extra: JSON.stringify(extra),
  date: atHour(11, days),
});

/**
 * Since `details` is spread last, whatever it holds wins, even `false`, as lead 1304 shows for
 * `leadReference`.
 */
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
    expectedCloseDate: dayIn(21),
    relatedto: { quo: { 33: 33 } },
    invoiceID: 33,
    invoiceNumber: 'QU-00033',
    history: [
      told(11, 'Sent Email to %s (%s %s)', 'Sam Okafor', -1, {
        to: 'facilities@rosewood.example',
        title: 'Yearly pump service',
      }),
      told(5, 'Called %s %s on %s', 'Sam Okafor', -3, {
        contact: 'Owen Whitlock',
        phoneNumber: '+61 491 570 157',
      }),
      told(1, 'Added a note to %s - Wants one invoice for both houses.', 'Sam Okafor', -5),
      told(16, 'Added this lead for %s', '', -6),
    ],
  }),
  lead(1303, {
    title: 'Hot water checks in all common areas',
    leadReference: 'Strata meeting',
    clientID: 701,
    contactID: 801,
    pipelineID: 1,
    status: 12,
    success: 60,
    expectedValue: 2600,
    relatedto: { quo: { 33: 33 }, inv: { 31: 31 } },
    invoiceID: 31,
    invoiceNumber: 'INV-00031',
    created: atHour(9, -12),
  }),
  lead(1304, {
    title: 'Service contract for three bathrooms',
    leadReference: false,
    details: false,
    clientID: 704,
    contactID: 805,
    pipelineID: 1,
    status: 11,
    success: 20,
    expectedValue: 0,
    created: atHour(15, -1),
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
