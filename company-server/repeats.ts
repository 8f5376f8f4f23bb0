import type { LoggedRequest } from './company-copy.ts';

/** Long enough for a browser that has heard nothing of the first answer. */
const REMEMBERED = 60_000;

interface Answered {
  logged: LoggedRequest;
  answer: Promise<Response>;
}

/**
 * Browsers send a command again by themselves when its connection closes before the answer begins, and
 * the page hears nothing of it. Such a repeat has the same address and the same body. It gets the
 * first answer, and nothing is done twice.
 */
export class Repeats {
  private readonly answered = new Map<string, Answered>();

  /** `logged` is the first arrival; `answer` is asked only for that one. */
  async answer(
    address: string,
    logged: LoggedRequest,
    answer: () => Promise<Response>,
  ): Promise<Response> {
    const command = `${address}\n${logged.body}`;
    const first = this.answered.get(command);
    if (first) {
      first.logged.repeats = (first.logged.repeats ?? 0) + 1;
      return (await first.answer).clone();
    }
    const answering = answer();
    const forget = (): unknown => this.answered.delete(command);
    const remembered = answering.then((reply) => {
      // What has failed may be tried again.
      if (reply.status >= 500) forget();
      return reply.clone();
    });
    remembered.catch(forget);
    this.answered.set(command, { logged, answer: remembered });
    setTimeout(forget, REMEMBERED).unref();
    return answering;
  }
}
