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
  /** The tokens of devices that needn't ask this user for a verification code. */
  trusted?: string[];
}

export const ADMINISTRATOR = 1;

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
  {
    id: 33,
    username: 'ravi',
    password: 'copper',
    name: 'Ravi Menon',
    email: 'ravi@copperline.example',
    passcode: '',
    flags: 0,
    permissions: TECHNICIAN,
    variables: { firstName: 'Ravi', lastName: 'Menon', trade: 'Plumber', vehicle: 'Van 6' },
    prompts: {
      two_fa_required: 1,
      two_fa_details: { status: { email: 'r***@copperline.example', phone_number: '*** *** 417' } },
    },
  },
  {
    id: 34,
    username: 'lena',
    password: 'summer',
    name: 'Lena Fischer',
    email: 'lena@copperline.example',
    passcode: '',
    flags: 0,
    permissions: TECHNICIAN,
    variables: { firstName: 'Lena', lastName: 'Fischer', trade: 'Electrician', vehicle: 'Van 7' },
    prompts: { reset_password: 1, pw_length: 8, pw_complexity: 7 },
  },
  {
    id: 35,
    username: 'tom',
    password: 'washer',
    name: 'Tom Baker',
    email: 'tom@copperline.example',
    passcode: '',
    flags: ADMINISTRATOR,
    permissions: TECHNICIAN,
    variables: { firstName: 'Tom', lastName: 'Baker', trade: 'Plumber', vehicle: 'Van 8' },
    prompts: { multiSessionPrevention: true },
  },
];
