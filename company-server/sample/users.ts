export interface User {
  id: number;
  username: string;
  password: string;
  name: string;
  email: string;
  /** A picture that the user's signature fields can take. */
  signature?: string;
  /** Leaves a form that is open for a customer. */
  passcode: string;
  /** Bit 1 is an administrator, who may do everything. */
  flags: number;
  /** What the others may do, as bits. */
  permissions: number;
  variables: Record<string, string>;
  /** What the sign-in asks of this user afterwards, as fields of its reply. */
  prompts?: Record<string, unknown>;
}

const ADMINISTRATOR = 1;

/** Forms, jobs, documents, contacts, calendar, timesheet, leads, tasks, and the own diary entries. */
const TECHNICIAN = 0x400ff;

export const users: User[] = [
  {
    id: 31,
    username: 'sam',
    password: 'spanner',
    name: 'Sam Okafor',
    email: 'sam@copperline.example',
    signature: 'signature.png',
    passcode: '2468',
    flags: ADMINISTRATOR,
    permissions: 0x3dffff,
    variables: { firstName: 'Sam', lastName: 'Okafor', trade: 'Plumber', vehicle: 'Van 3' },
  },
  {
    id: 32,
    username: 'mia',
    password: 'voltage',
    name: 'Mia Lindqvist',
    email: 'mia@copperline.example',
    passcode: '',
    flags: 0,
    permissions: TECHNICIAN,
    variables: { firstName: 'Mia', lastName: 'Lindqvist', trade: 'Electrician', vehicle: 'Van 5' },
  },
];
