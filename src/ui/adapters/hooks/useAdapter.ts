import { useState } from 'react';
import { useNotifications } from '../../hooks/useNotifications';
import { hostPage } from '../../host-page';
import { loadAdapter } from '../adapter';
import type { AdapterOf } from '../types';

export interface AdapterRunner<Type extends string> {
  /** The last operation has succeeded, and none is running. */
  ready: boolean;
  /** An operation is running, or the last one failed. */
  loading: boolean;
  setReady(ready: boolean): void;
  responseOrError<Reply>(reply: Reply): Reply;
  withAdapter<Result>(operation: (adapter: AdapterOf<Type>) => Promise<Result>): Promise<Result>;
}

/**
 * Runs operations of a record type's adapter. A failure is shown and reported here, and then passed
 * on; only a record type without an adapter fails in silence.
 */
export default function useAdapter<Type extends string>(type: Type): AdapterRunner<Type> {
  const [ready, setReady] = useState(false);
  const [loading, setLoading] = useState(false);
  const { onErrorHandler } = useNotifications();

  const withAdapter: AdapterRunner<Type>['withAdapter'] = async (operation) => {
    const adapter = await loadAdapter(type);
    setReady(false);
    setLoading(true);
    try {
      const result = responseOrError(await operation(adapter));
      setReady(true);
      setLoading(false);
      return result;
    } catch (error) {
      onErrorHandler((error instanceof Error && error.message) || 'An error occurred');
      reportError(error);
      throw error;
    }
  };

  return { ready, loading, setReady, responseOrError, withAdapter };
}

/** A reply with an `error` text is a failure with that text. */
function responseOrError<Reply>(reply: Reply): Reply {
  const { error } = (reply ?? {}) as { error?: unknown };
  if (typeof error === 'string' && error) throw new Error(error);
  return reply;
}

/** The page's reporter writes to the console too. */
function reportError(error: unknown): void {
  (hostPage.log_error ?? console.error)(error);
}
