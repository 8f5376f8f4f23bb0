import { loadPart, pageObject } from '../page-kit';
import type { formloader as Loader } from './form/loader';

/** Its code comes with the page on which forms are shown. */
async function loader(): Promise<typeof Loader> {
  // When it can't be had, people have been told.
  await pageObject('formPage').catch(() => Promise.reject());
  const { formloader } = await loadPart(() => import('./form/loader')).catch(() =>
    Promise.reject(),
  );
  return formloader;
}

/** Opens forms, as `quillaven.api.formloader`. Rejects with what people are to be told, if anything. */
export const formloader: typeof Loader = {
  show: async (...given) => (await loader()).show(...given),
  openSubmittedForm: async (...given) => (await loader()).openSubmittedForm(...given),
  extractTitle: async (...given) => (await loader()).extractTitle(...given),
};
