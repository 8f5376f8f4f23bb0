import { errors, TIMED_OUT } from '../api/network/errors';
import { preloader } from '../page-kit';

/**
 * Keeps people waiting for what is asked in the background. After a moment they may stop, and it rejects
 * as if the line had timed out.
 */
export async function waitForAnswer<Answer>(asking: Promise<Answer>, title = ''): Promise<Answer> {
  let done = (): void => {};
  const stopped = new Promise<never>((_resolve, reject) => {
    const take = (): void => reject({ msg: TIMED_OUT, type: errors.TRANSPORT });
    done = preloader.showWithWayOut(title, { take });
  });
  try {
    return await Promise.race([asking, stopped]);
  } finally {
    done();
  }
}
