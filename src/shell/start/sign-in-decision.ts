import { isOn, isSetId } from '../../core/values';
import type { Settings } from '../../records/shared-records';

interface PageLife {
  /** Somebody has signed in or out since the page was loaded. */
  hasSignedOn: boolean;
  /** The page was opened by the link of a federated sign-in, which signs in by itself. */
  federated: boolean;
}

/** Whether the sign-in screen signs in by itself, with the kept credential, as soon as it is shown. */
export function signsInOnMount(settings: Settings, { hasSignedOn, federated }: PageLife): boolean {
  return (
    !hasSignedOn &&
    !federated &&
    isOn(settings.autoSignOn) &&
    isOn(settings.hasPassword) &&
    isSetId(settings.lastCompanyID) &&
    settings.username !== '' &&
    settings.company !== ''
  );
}
