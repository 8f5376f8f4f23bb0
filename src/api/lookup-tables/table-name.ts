import { myNS } from '../../namespace';

/** The name under which the device keeps a lookup table of the signed-in company. */
export const tableOnDevice = (name: string): string =>
  `${myNS.session.companyID}_${name.replaceAll(' ', '_')}`;
