/*
 * Tests the sentences that tell people how a job repeats and how far one has been moved. Settings
 * go through `describeRecurrence`, whose markup `read` turns into plain text for comparing, while
 * `moveText` gives plain text at once. Dates are written as text and read into seconds.
 */
import { expect, test } from 'vitest';
import { readTime } from '../../../core/read-time';
import { freshDevice } from '../../../testing/device';
import { moveText } from './move-text';
import { describeRecurrence } from './summary';

freshDevice();

/**
 * readTime can also give false, so the cast holds only for texts that it can read.
 */
const day = (text: string): number => readTime(text) as number;
/**
 * Each row below overrides part of this. End type 0 goes with a number of jobs, 1 with a date and
 * 2 with no end.
 */
const monthly = {
  start: day('31 Jan 2023'),
  interval: 'Month',
  frequency: '',
  skip: [],
  endType: '2',
  endNum: '',
  endDate: false as const,
};

const read = (markup: string): string => {
  const element = document.createElement('p');
  // Line breaks become bars so that they survive as text, and runs of white space count as one
  // space.
  element.innerHTML = markup.replaceAll('<br />', '|');
  return (element.textContent ?? '').replace(/\s+/g, ' ');
};

// Months that are too short run over: a month after 31 Jan 2023 is 3 Mar, and three months after
// it is 1 May. A start on a skipped day moves on, from Saturday 6 Jan 2024 to Monday the 8th.
// Every 2nd day from 4 Jan passes over Saturday the 6th, so the examples are 8 and 10 Jan.
test.each([
  [
    { start: day('1 Jan 2024'), interval: 'Fortnight', frequency: '1' },
    'Create a Job every 2nd Week |Starting from 01 Jan 2024 |Ongoing. | E.G 15 Jan 2024, 29 Jan 2024, 12 Feb 2024',
    '15 Jan 2024',
  ],
  [
    { endType: '0', endNum: '2' },
    'Create a Job every Month |Starting from 31 Jan 2023 |Ending after 2 jobs. | E.G 03 Mar 2023, 03 Apr 2023',
    '03 Mar 2023',
  ],
  [
    { endType: '0', endNum: ' 1 ', frequency: '0', interval: 'Quarterly' },
    'Create a Job every 3rd Month |Starting from 31 Jan 2023 | Ending after 1 job. | E.G 01 May 2023',
    '01 May 2023',
  ],
  [
    { start: day('6 Jan 2024'), interval: 'Day', frequency: '1', skip: ['Sat', 'Sun'] },
    'Create a Job every Day skipping every Sat, Sun |Starting from 08 Jan 2024 |Ongoing. | E.G 09 Jan 2024, 10 Jan 2024, 11 Jan 2024',
    '09 Jan 2024',
  ],
  [
    {
      start: day('4 Jan 2024'),
      interval: 'Day',
      frequency: '2',
      skip: ['Sat', 'Sun'],
      endType: '1',
      endDate: day('10 Jan 2024'),
    },
    'Create a Job every 2nd Day skipping every Sat, Sun |Starting from 04 Jan 2024 | Ending on 10 Jan 2024. | E.G 08 Jan 2024, 10 Jan 2024',
    '06 Jan 2024',
  ],
  [
    { endType: '1', endDate: day('1 Feb 2023') },
    'Create a Job every Month |Starting from 31 Jan 2023 | Ending on 01 Feb 2023. | E.G ',
    '03 Mar 2023',
  ],
])('tells how a job repeats: %o', (settings, summary, next) => {
  const told = describeRecurrence({ ...monthly, ...settings });
  expect(read(told.summary)).toBe(summary);
  expect(read(told.next)).toBe(`Next job will be on: ${next}`);
});

// The summary is markup and quotes `endNum`, so a typed tag has to come out escaped.
test('what is typed is no markup', () => {
  const { summary } = describeRecurrence({ ...monthly, endType: '0', endNum: '<img src=x>' });
  expect(summary).toContain('&lt;img');
});

// Positive hours mean that the new start is earlier. 25 hours split into 1 day and 1 hour. Moves
// back of less than a day show two decimals, moves forward don't. 0.001 hours is 3.6 seconds,
// which rounds to no hours and gives an empty text.
test.each([
  [0, 'No changes'],
  [-25, 'Move forward 1 day and 1 hour'],
  [1.5, 'Move back 1.50 hours'],
  [-1.5, 'Move forward 1.5 hours'],
  [1, 'Move back 1.00 hour'],
  [48, 'Move back 2 days'],
  [-0.001, ''],
])('a start %d hours earlier', (hours, text) => {
  expect(moveText(hours * 3600)).toBe(text);
});
