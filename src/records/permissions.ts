import { myNS } from '../namespace';

const ADMINISTRATOR = 1;

const holds = (bits: number, flag: number): boolean => (bits & flag) === flag;

/** Whether the company has a feature: one of the `myNS.companyFlags`. */
export const companyFlags = (flag: number, session = myNS.session): boolean =>
  holds(session.companyFlags, flag);

/** Whether the worker may do something: one of the `myNS.flags`. An administrator may. */
export const appFlags = (flag: number, session = myNS.session): boolean =>
  holds(session.flags, ADMINISTRATOR) || holds(session.crmFlags, flag);

/** The same for rights that go with the worker's role, such as `PREVIEW`. */
export const adminCan = (flag: number, session = myNS.session): boolean =>
  holds(session.flags, ADMINISTRATOR) || holds(session.flags, flag);
