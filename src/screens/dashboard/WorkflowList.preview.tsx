/*
 * Preview of the workflow list, filling the screen, with two sample registers.
 */
import type { Preview } from '../preview';
import { WorkflowList } from './WorkflowList';

const items = [
  { id: 1, title: 'Safety walks' },
  { id: 2, title: 'Incidents' },
];

export default {
  title: 'Pages/Dashboard/Workflow List',
  layout: 'fullscreen',
  previews: { Default: () => <WorkflowList items={items} /> },
} satisfies Preview;
