import type { CompanyCopy } from './company-copy.ts';
import { text } from './http.ts';

/** The static files beside the gateway, by the first steps of their path below `file/`. */
const shelves: Record<string, (steps: string[], company: CompanyCopy) => Response | undefined> = {};

/** Answers `file/<shelf>/…`. */
export function answerFile(path: string, url: URL, company: CompanyCopy): Promise<Response> {
  company.requests.push({
    type: 'file',
    post: path,
    fields: Object.fromEntries(url.searchParams),
    body: '',
  });
  return company.scripted.answer('file', path, () => {
    const [shelf = '', ...steps] = path.split('/').map(decodeURIComponent);
    return shelves[shelf]?.(steps, company) ?? text('No such file.', 404);
  });
}
