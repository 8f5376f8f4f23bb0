import { waitFor } from '../../page-kit';
import { errors, TIMED_OUT } from './errors';

/**
 * Keeps people waiting for what is asked in the background. After a moment they may stop, and it rejects
 * as if the line had timed out.
 */
export const waitForAnswer = <Answer>(asking: Promise<Answer>, title = ''): Promise<Answer> =>
  waitFor(asking, title, { msg: TIMED_OUT, type: errors.TRANSPORT });
