import type { FormDetails, OpeningState } from '../../api/form/state';
import { formsync } from '../../api/formsync';
import { date } from '../../core/dates';
import { generateGuid } from '../../core/text';
import type { Id } from '../../core/values';
import { openForm } from '../../form/open-form';

/** Times come in unix seconds, or as the text that a row has. */
export interface Details extends Omit<FormDetails, 'dateCreated' | 'timeCreated'> {
  dateCreated?: Id;
  timeCreated?: Id;
}

/** Makes a form the open one. Nothing of the one before gets into it. */
export function beginOpening(
  formID: Id,
  { details: given, ...fields }: Partial<OpeningState> & { details: Details },
): void {
  const { dateCreated, timeCreated } = given;
  const details: FormDetails = {
    ...given,
    dateCreated: typeof dateCreated === 'number' ? date('dS M Y', dateCreated) : dateCreated,
    timeCreated: typeof timeCreated === 'number' ? date('h:i a', timeCreated) : timeCreated,
  };
  formsync.clearSubmitBus();
  openForm.init(formID);
  Object.assign(openForm, {
    formGUID: generateGuid(),
    kioskMode: false,
    firstRun: false,
    submittedModeCompliance: false,
    extraData: details,
    formExtraData: details,
    ...fields,
  });
}
