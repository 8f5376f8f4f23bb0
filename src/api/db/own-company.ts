import { myNS } from '../../namespace';

/** The company that new rows belong to: the session's, or before a sign-in the last one's. */
export const ownCompanyID = (): number =>
  Number(myNS.session.companyID) || Number(myNS.settings.lastCompanyID);
