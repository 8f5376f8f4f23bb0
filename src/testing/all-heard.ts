import { vi } from 'vitest';
import { transaction } from '../api/db/connection';
import { wait } from '../core/wait';

const isTalking = (): boolean => document.documentElement.classList.contains('talks-to-server');

/** A row that is read leads to another, to a time that is noted, and so on. */
const LONGEST_CHAIN = 5;

/**
 * Settles when the app has heard every answer that it waited for, and has done with it. Then a test may
 * say that nothing has happened.
 */
export async function allHeard(): Promise<void> {
  do {
    await vi.waitUntil(() => !isTalking());
    // What has come may be on its way through the database, and may lead to a further question.
    for (let step = 0; step < LONGEST_CHAIN; step++) {
      await transaction(() => Promise.resolve());
      await wait();
    }
  } while (isTalking());
}
