import { myNS } from '../namespace';

const ADMINISTRATOR = 1;

const holds = (bits: number, flag: number): boolean => (bits & flag) === flag;

const isAdministrator = (): boolean => holds(myNS.session.flags, ADMINISTRATOR);

/** Whether the company has a feature: one of the `myNS.companyFlags`. */
export const companyFlags = (flag: number): boolean => holds(myNS.session.companyFlags, flag);

/** Whether the worker may do something: one of the `myNS.flags`. An administrator may. */
export const appFlags = (flag: number): boolean =>
  isAdministrator() || holds(myNS.session.crmFlags, flag);

/** The same for rights that go with the worker's role, such as `PREVIEW`. */
export const adminCan = (flag: number): boolean =>
  isAdministrator() || holds(myNS.session.flags, flag);
