import type { FormMembers } from '../../namespace';
import { callBack, promiseOrCallbacks } from '../base/callbacks';
import { downloadIcon } from './icons';
import {
  bringForm,
  downloadDefaults,
  downloadEvents,
  downloadReports,
  type FormRequest,
} from './resources';
import { type FormState, initialState } from './state';

type Progress = Parameters<typeof bringForm>[1];

/** The files that a form needs on the device. */
const services = {
  download: Object.assign(
    (
      _runner: unknown,
      request: FormRequest,
      success?: (done: true) => void,
      fail?: (failure: unknown) => void,
      onProgress?: Progress,
    ): void => void callBack(bringForm(request, onProgress), success, fail),
    { promise: bringForm },
  ),
  downloadIcon,
  downloadFormEvent: promiseOrCallbacks(downloadEvents),
  downloadFormDefault: promiseOrCallbacks(downloadDefaults),
  downloadReports: promiseOrCallbacks(downloadReports),
};

export type FormServices = typeof services;

/** The one open form. Whatever opens a form loads the room `src/form/`, which adds its members. */
export const form: FormServices & FormState & Partial<FormMembers> = {
  ...services,
  ...initialState(),
};
