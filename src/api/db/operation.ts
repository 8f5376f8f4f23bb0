import type { Transaction } from '../../platform/database/types';
import { currentSession, type Session } from '../../records/session';
import { type WithCallbacks, withCallbacks } from '../base/callbacks';
import { transaction } from './connection';
import { transactionError } from './error-report';

/** The forms in which callers reach work on the database. */
interface Procedure<Arguments extends unknown[], Result> {
  promise(...values: Arguments): Promise<Result>;
  /** The arguments, all of them, then the callbacks. A failure without `error` is shown to the worker. */
  query: WithCallbacks<Arguments, Result>;
}

interface Operation<Arguments extends unknown[], Result> extends Procedure<Arguments, Result> {
  /** Runs the statements inside a transaction that the caller holds. */
  transaction(tx: Transaction, ...values: Arguments): Promise<Result>;
}

/**
 * Work on the database, written once as a body for one transaction and offered in every form that
 * callers use. Declare optional arguments as `name?: Type`, not with a default value: `query` finds
 * its callbacks behind the arguments that the body declares.
 */
export function operation<Arguments extends unknown[], Result>(
  body: (tx: Transaction, ...values: Arguments) => Promise<Result>,
): Operation<Arguments, Result> {
  const promise = (...values: Arguments): Promise<Result> =>
    transaction((tx) => body(tx, ...values));
  return {
    transaction: body,
    promise,
    query: withCallbacks(promise, body.length - 1, transactionError),
  };
}

/**
 * Like `operation`, for work that needs more, or less, than one transaction of its own. `unheard`
 * takes the failures that a caller of `query` has no callback for.
 */
export function procedure<Arguments extends unknown[], Result>(
  body: (...values: Arguments) => Promise<Result>,
  unheard = transactionError,
): Procedure<Arguments, Result> {
  return { promise: body, query: withCallbacks(body, body.length, unheard) };
}

export interface SessionProcedure<Arguments extends unknown[], Result>
  extends Procedure<Arguments, Result> {
  /** For the session in which the caller's work began, whoever has signed in since. */
  for(session: Session, ...values: Arguments): Promise<Result>;
}

/** Like `procedure`, for what belongs to a worker or a company: the body is told whose it is. */
export function sessionProcedure<Arguments extends unknown[], Result>(
  body: (session: Session, ...values: Arguments) => Promise<Result>,
  unheard = transactionError,
): SessionProcedure<Arguments, Result> {
  const promise = (...values: Arguments): Promise<Result> => body(currentSession(), ...values);
  return { for: body, promise, query: withCallbacks(promise, body.length - 1, unheard) };
}
