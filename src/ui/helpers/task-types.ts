/** The standard types of tasks. A task has the label; one that isn't here is the company's own. */
export const taskTypes = [
  'Call',
  'Follow Up',
  'Support',
  'Update',
  'Email',
  'Create Job',
  'Update Job',
  'Other',
].map((label, value) => ({ value, label }));
