import { type Company, company } from './company.ts';
import { type User, users } from './users.ts';

/** All that the sample company has on its server. */
export interface SampleData {
  company: Company;
  users: User[];
}

/** A fresh copy of the data, which its owner may change. */
export function sampleData(_isLarge: boolean): SampleData {
  return structuredClone({ company, users });
}
