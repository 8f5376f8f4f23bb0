import { withCallbacks } from '../with-callbacks';
import { downloadIcon } from './icons';
import {
  bringForm,
  downloadDefaults,
  downloadEvents,
  downloadReports,
  type FormRequest,
} from './resources';

type Progress = Parameters<typeof bringForm>[1];

/** The files that a form needs on the device, as members of `quillaven.api.form`. */
export const form = {
  download(
    _runner: unknown,
    request: FormRequest,
    success?: (done: true) => void,
    fail?: (failure: unknown) => void,
    onProgress?: Progress,
  ): void {
    bringForm(request, onProgress).then(success, fail);
  },
  downloadIcon,
  downloadFormEvent: withCallbacks(downloadEvents),
  downloadFormDefault: withCallbacks(downloadDefaults),
  downloadReports: withCallbacks(downloadReports),
};
