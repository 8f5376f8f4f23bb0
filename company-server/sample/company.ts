interface Company {
  id: number;
  /** What workers type at sign-in. */
  code: string;
  name: string;
  colour: string;
  countryCode: string;
  timeZone: string;
  /** What the company has bought or switched on, as bits. */
  flags: number;
  variables: Record<string, string>;
}

export const company: Company = {
  id: 4120,
  code: 'copperline',
  name: 'Copperline Plumbing & Electrical',
  colour: 'b4552d',
  countryCode: 'AU',
  timeZone: 'Australia/Sydney',
  // Everything but positions switched off.
  flags: 0x40009dff,
  variables: {
    companyName: 'Copperline Plumbing & Electrical',
    tradingName: 'Copperline Plumbing & Electrical',
    businessnumber: '12 345 678 900',
    address: '14 Sydenham Road, Marrickville NSW 2204',
    licence: 'PL 48112 / EC 90277',
    emergencyPhone: '02 5550 1190',
  },
};

/** Details of its own that the company keeps of every client or contact. */
export const customVariables = [
  { area: 'client', name: 'Gate code', type: 'Text', value: '', extra: '' },
  { area: 'contact', name: 'Birthday', type: 'Date', value: '', extra: '' },
];
