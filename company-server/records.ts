import type { CompanyCopy } from './company-copy.ts';
import { text } from './http.ts';

/** Answers `api/…`, the reads of single records. No screen asks for any yet: tests say what comes. */
export function answerRecord(
  path: string,
  { search }: URL,
  company: CompanyCopy,
): Promise<Response> {
  const post = `${path}${search}`;
  company.requests.push({ type: 'api', post, fields: {}, body: '' });
  return company.scripted.answer('api', post, () => text('No such record.', 404));
}
