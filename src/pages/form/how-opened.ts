import type { SubmittedForm } from '../../api/network/catalogue/submitted-form';
import type { AnswerData } from '../../form/types';

/** How the form on the page has been opened. It stays until the next opening. */
export const howOpened = {
  /** The `steadyTime` of the opening: from then on the time spent on a job's form counts. */
  startTime: 0,
  /** The server holds the form. */
  submittedMode: false,
  /** It was opened from a workflow register, and leaving it leads back there. */
  submittedModeCompliance: false,
  inPopup: false,
  /** All that such a form is drawn from. */
  submittedModeData: null as (SubmittedForm & OpeningFlags & { recorded?: AnswerData }) | null,
};

/** What callers may ask of an opening. */
export interface OpeningFlags {
  inPopup?: boolean;
  inCompliance?: boolean;
  /** The form is only shown, whoever works on it meanwhile. */
  readOnly?: boolean;
}
