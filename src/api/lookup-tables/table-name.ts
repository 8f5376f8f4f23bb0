import { forSession } from '../../records/session';

/** The name under which the device keeps a company's lookup table. */
export const tableOnDevice = forSession(
  ({ companyID }, name: string): string => `${companyID}_${name.replaceAll(' ', '_')}`,
);
