/*
 * Lets a test steer and inspect a company copy, chosen by the first step of the path. `reply` and
 * `release` change the copy's scripted answers; `requests` and `stored` read its logs.
 */
import type { CompanyCopy } from './company-copy.ts';
import { json, text } from './http.ts';

/** Where a test scripts replies and looks at what arrived: the addresses under `~/` of a copy. */
export async function answerTest(
  request: Request,
  url: URL,
  path: string,
  company: CompanyCopy,
): Promise<Response> {
  const [desk, number] = path.split('/');
  if (desk === 'reply') {
    const { type, post, reply } = await request.json();
    company.scripted.add(type, post, reply);
    return json({});
  }
  if (desk === 'release') {
    const { type, post } = await request.json();
    company.scripted.release(type, post);
    return json({});
  }
  if (desk === 'requests') {
    // A missing parameter is null and falls back to the logged request's own value, so it filters
    // nothing out.
    const [type, post] = [url.searchParams.get('type'), url.searchParams.get('post')];
    return json(
      company.requests.filter(
        (logged) => (type ?? logged.type) === logged.type && (post ?? logged.post) === logged.post,
      ),
    );
  }
  // The number is an index in order of arrival, from 0. It is still text here, so "0" counts as
  // given.
  if (desk === 'stored' && number) return new Response(company.stored[Number(number)]?.content);
  // A Blob has no useful JSON form, so the content is left out.
  if (desk === 'stored') return json(company.stored.map(({ content, ...told }) => told));
  return text('No such desk.', 404);
}
