/** The standard types of tasks. A task has the label; one that isn't here is the company's own. */
export const taskTypes = [
  { value: 0, label: 'Call' },
  { value: 1, label: 'Follow Up' },
  { value: 2, label: 'Support' },
  { value: 3, label: 'Update' },
  { value: 4, label: 'Email' },
  { value: 5, label: 'Create Job' },
  { value: 6, label: 'Update Job' },
  { value: 7, label: 'Other' },
];
