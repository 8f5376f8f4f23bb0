import { useState } from 'react';
import type { HistoryAdapter } from '../types';
import useAdapter from './useAdapter';

interface History extends HistoryAdapter {
  set(history: unknown): void;
  /** The last page with its counts; an empty list before there is one. */
  history: unknown;
  ready: boolean;
}

/** What has happened to a client. */
export default function useHistory(): History {
  const [history, set] = useState<unknown>([]);
  const { ready, withAdapter } = useAdapter('history');
  return {
    set,
    async list(filter, page, pageSize) {
      const reply = await withAdapter((adapter) => adapter.list(filter, page, pageSize));
      set(reply);
      return reply;
    },
    history,
    ready,
  };
}
