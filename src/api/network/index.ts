import { submitError } from './error-report';
import { errors } from './errors';
import { header, post, postPromise, signCmd } from './gateway';
import { geo } from './geo';
import {
  clearNetworkRetryCount,
  networkRetryCount,
  stopNetworkRetryCountClear,
} from './silent-retries';

/** The line to the company server, as `quillaven.api.network`. */
export const network = {
  post,
  postPromise,
  signCmd,
  errors,
  geo,
  clearNetworkRetryCount,
  stopNetworkRetryCountClear,
  get networkRetryCount(): number {
    return networkRetryCount();
  },
  /** One member for each command. */
  request: {
    header,
    submitError,
  },
};
