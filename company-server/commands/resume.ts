import { find, now, sameId } from '../entries.ts';
import { fileOfSubmission } from '../submission-files.ts';
import type { Command, Family, Fields } from '../types.ts';

/** A file has been stored. Answers take the place of those that the server had. */
const uploadResource: Command = async ({ sfID, itemName, extra }, company) => {
  const form = find(company.data.submissions, sfID);
  if (!form) return { error: 'This form no longer exists.' };
  const content = await fileOfSubmission(company, sfID, String(itemName));
  if (!content) return { received: 'Missing' };
  if (itemName === 'data.json') {
    const { title = form.title, description = form.description } = JSON.parse(
      String(extra),
    ) as Fields;
    const storeData = JSON.parse(new TextDecoder().decode(content));
    Object.assign(form, { title, description, storeData, dateModified: now() });
  }
  return { received: 'OK' };
};

/** The server's copy of a form that is still being filled in. */
export const resumeForm: Family = {
  delete: ({ id }, { data }) => {
    data.submissions = data.submissions.filter((form) => !sameId(form.id, id) || form.isSubmitted);
  },
  uploadResourceV2: uploadResource,
  requestUploadResourceSubmittedForm: ({ id, file }, company) =>
    find(company.data.submissions, id)
      ? { url: company.uploadAddress(`${id}/${file}`), verb: 'PUT' }
      : { error: 'This form no longer exists.' },
};
