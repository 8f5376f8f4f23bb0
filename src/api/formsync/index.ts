import { startFormSync } from './loop';
import { addUpload, getPostArguements, purge, pushData, pushMetaData } from './push';
import { clearSubmitBus } from './server-id';

/** Sends the open form's answers and media while people work on it, as `quillaven.api.formsync`. */
export const formsync = {
  start: startFormSync,
  pushData,
  pushMetaData,
  addUpload,
  getPostArguements,
  clearSubmitBus,
  purge,
};
