import { myNS } from '../../namespace';
import { forSession } from '../../records/session';

/** The company that new rows belong to: the session's, or before a sign-in the last one's. */
export const ownCompanyID = forSession(
  ({ companyID }): number => Number(companyID) || Number(myNS.settings.lastCompanyID),
);
