/*
 * Decodes a posted command, looks it up by its type and post, and sends the result as JSON
 * together with the session's ids. The scripted answers stand between the request and the command,
 * and receive the command's own answer as a function. Numbered requests pass through the memory of
 * repeats first.
 */
import { families } from './commands/index.ts';
import type { CompanyCopy } from './company-copy.ts';
import { readFields } from './form-fields.ts';
import { json } from './http.ts';
import type { Fields } from './types.ts';
import { workerOf } from './worker.ts';

/** Answers one form-encoded command. */
export async function answerCommand(request: Request, company: CompanyCopy): Promise<Response> {
  const { fields, body } = await readFields(request);
  const type = String(fields.type ?? '');
  const post = String(fields.post ?? '');
  const logged = { type, post, fields, body };
  // Members of the reply win over session ids of the same name.
  const inEnvelope = (reply: object): object => ({ ...sessionIds(fields, company), ...reply });
  // The command runs before the ids are read, so they show the session as the command left it.
  const own = async (): Promise<Response> =>
    json(company.spelled(inEnvelope(await run(type, post, fields, company))));
  const answer = (): Promise<Response> => {
    // Logged in here, so that a recognised repeat adds no second entry.
    company.requests.push(logged);
    return company.scripted.answer(type, post, own, inEnvelope);
  };
  // Without such a mark, two equal commands may both be meant, and each one runs.
  const isNumbered = new URL(request.url).searchParams.has('d') || '__nonce' in fields;
  return isNumbered ? company.repeats.answer(request.url, logged, answer) : answer();
}

async function run(
  type: string,
  post: string,
  fields: Fields,
  company: CompanyCopy,
): Promise<object> {
  const command = families[type]?.[post];
  if (!command)
    return { error: `The sample company doesn't know the command "${type}" "${post}".` };
  // A command that returns nothing still gets a reply, of the session ids alone.
  return ((await command(fields, company)) ?? {}) as object;
}

/** Every reply tells who is signed in. Who is about to sign in isn't yet. */
function sessionIds(fields: Fields, company: CompanyCopy): object {
  if (fields.type === 'auth') return {};
  const { sid, data } = company;
  return { sid, userID: workerOf(fields, company).id, companyID: data.company.id };
}
