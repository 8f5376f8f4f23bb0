import { catalogue } from './catalogue';
import { download, downloadJSON, downloadMultiple, downloadTemporaryFile } from './download';
import { errors } from './errors';
import { header, post, postPromise, signCmd } from './gateway';
import { geo } from './geo';
import {
  federatedLogin,
  login,
  loginResponse,
  requestSSOFederated,
  type SignedIn,
} from './sign-in';
import {
  clearNetworkRetryCount,
  networkRetryCount,
  stopNetworkRetryCountClear,
} from './silent-retries';
import { submitError } from './submit-error';

/** The line to the company server, as `quillaven.api.network`. */
export const network = {
  post,
  postPromise,
  signCmd,
  errors,
  geo,
  download,
  downloadJSON,
  downloadTemporaryFile,
  downloadMultiple,
  clearNetworkRetryCount,
  stopNetworkRetryCountClear,
  get networkRetryCount(): number {
    return networkRetryCount();
  },
  /** One member for each command. */
  request: {
    ...catalogue,
    header,
    submitError,
    login,
    federatedLogin,
    requestSSOFederated,
    get loginResponse(): SignedIn | undefined {
      return loginResponse();
    },
  },
};
