/*
 * Answers requests below `file/` from a company copy's data, its stored uploads and the sample
 * files. `answerFile` logs the request and passes it through the copy's scripted answers; its own
 * answer splits the path, lets the first step choose a shelf and gives it the rest. A shelf that
 * finds nothing returns undefined, which becomes a 404 in that one place.
 */
import type { CompanyCopy } from './company-copy.ts';
import { find } from './entries.ts';
import { json, text } from './http.ts';
import { answersOfJob } from './job-answers.ts';
import { reportsOf } from './reports.ts';
import { fileResponse, sampleFile, sampleLayer } from './sample/files.ts';
import type { Definition } from './sample/forms/kit.ts';
import { sheetOf } from './sheet.ts';
import { fileOfSubmission } from './submission-files.ts';

/**
 * The steps are those after the shelf's own name: `form/4120/513/` arrives as "4120", "513" and an
 * empty text.
 */
type Shelf = (steps: string[], company: CompanyCopy) => Found | Promise<Found>;
type Found = Response | undefined;

/** The static files beside the gateway, by the first step of their path below `file/`. */
const shelves: Record<string, Shelf> = {
  form: ([, formID, part = '', image = ''], { data, spelled }) => {
    const form = find(data.forms, formID);
    if (!form) return undefined;
    const definition = form.definition as Definition;
    // These are functions so that just the part asked for is built. The empty name, from a path
    // that ends after the form's id, stands for the definition.
    const parts: Record<string, () => Response | undefined> = {
      '': () => json(spelled(definition)),
      event: () => json(spelled(form.events)),
      default: () => json(form.defaults),
      reports: () => text(reportsOf(String(form.title), definition)),
      image: () => sampleFile(image),
    };
    return parts[part]?.();
  },
  'form-icon': ([, icon = '']) => sampleFile(icon),
  job: ([, jobID, formID = ''], { data }) => {
    const job = find(data.jobs, jobID);
    return job && json(answersOfJob(job, formID, data));
  },
  company: ([, name = ''], { stored }) => {
    // The latest upload of a name wins, and a sample file serves where none was uploaded.
    const attachment = stored.findLast((file) => file.name === name);
    return attachment ? new Response(attachment.content) : sampleFile(name);
  },
  'company-thumb': ([, id], { data }) =>
    sampleFile(thumbnailOf((find(data.documentFiles, id) ?? find(data.attachments, id))?.file)),
  upload: async ([id, name = ''], company) => {
    const content = await fileOfSubmission(company, id, name);
    // What was submitted comes first, then a sample layer, then a sample file of that name.
    return content ? fileResponse(name, content) : (sampleLayer(name) ?? sampleFile(name));
  },
  'upload-canvas': () => sampleFile('rosewood-floor-plan.png'),
  content: ([, name = '']) => sampleFile(name),
  report: () => sampleFile('report.pdf'),
  crm: async ([, kind, id], { data }) => {
    if (kind === 'invoice-paynow-qr') return sampleFile('pay-now.png');
    const document = find(data.documents, id);
    return document && fileResponse('sheet.pdf', await sheetOf(document));
  },
};

/** Answers `file/<shelf>/…`. */
export function answerFile(path: string, url: URL, company: CompanyCopy): Promise<Response> {
  // Logging comes before answering, so requests that end in a 404 are listed too.
  company.requests.push({
    type: 'file',
    post: path,
    fields: Object.fromEntries(url.searchParams),
    body: '',
  });
  return company.scripted.answer('file', path, async () => {
    // Splitting comes before decoding, so an encoded slash stays inside its step.
    const [shelf = '', ...steps] = path.split('/').map(decodeURIComponent);
    return (await shelves[shelf]?.(steps, company)) ?? text('No such file.', 404);
  });
}

const thumbnailOf = (file: unknown): string =>
  String(file).endsWith('.pdf') ? 'form-header.png' : String(file);
