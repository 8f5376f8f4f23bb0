type Option = readonly [value: string, label: string];

/** Types that an account keeps, but nobody is given here. */
const keptTypes: readonly Option[] = [
  ['2', 'Manager'],
  ['5', 'Guest User'],
  ['6', 'Innovation Partner'],
  ['7', 'Support Agent'],
];

/** What an account of this type may become. Administrators have two numbers, of which one is offered. */
export const typeOptions = (userType: unknown): Option[] => [
  ['', 'Select'],
  [String(userType) === '0' ? '0' : '1', 'Administrator'],
  ['3', 'Portal User'],
  ['4', 'Field Agent'],
  ...keptTypes.filter(([value]) => value === String(userType)),
];
