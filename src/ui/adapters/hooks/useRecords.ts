import { useState } from 'react';
import { useNotifications } from '../../hooks/useNotifications';
import { nothing } from '../nothing';
import type { AdapterOf, Id, Resettable } from '../types';
import useAdapter, { type AdapterRunner } from './useAdapter';

interface Stored {
  id?: Id;
}

/** What every screen can do with its list. */
export interface KeptList<Row> {
  /** Puts sample records back as they were. Other adapters keep theirs. */
  reset(): void;
  set(records: Row[]): void;
  /** The last operation has succeeded, and none is running. */
  ready: boolean;
}

/** The records that an adapter looks after. */
type RowOf<Type extends string> =
  AdapterOf<Type> extends Resettable<infer Row extends Stored> ? Row : Stored;

interface Records<Type extends string, Row extends Stored>
  extends KeptList<Row>,
    Pick<AdapterRunner<Type>, 'loading' | 'withAdapter'> {
  records: Row[];
  /**
   * Asks the adapter. Only an answer that is no refusal goes on to `then`, which gives the result;
   * what fails there is shown like any other failure.
   */
  run<Answer, Result>(
    ask: (adapter: AdapterOf<Type>) => Promise<Answer>,
    then: (answer: Answer) => Result,
  ): Promise<Result>;
  /** These follow an answer. Each builds on the newest list, and gives back what it was given. */
  listed<Answer>(answer: Answer): Answer;
  created<Created extends Row>(record: Created | undefined): Created;
  updated<Updated extends Row>(record: Updated | undefined): Updated;
  /** As `updated`, without a message. */
  replaced<Updated extends Row>(record: Updated | undefined): Updated;
  /** Takes the place of the record with the very same id; if there is none, `added` comes last. */
  placed(record: Row, added?: Row): Row;
  deleted(ids: readonly unknown[]): () => void;
}

/** A list of records on a screen, which follows what the adapter of their type has done. */
export default function useRecords<Type extends string, Row extends Stored = RowOf<Type>>(
  type: Type,
): Records<Type, Row> {
  const [records, set] = useState<Row[]>([]);
  const { ready, loading, responseOrError, withAdapter } = useAdapter(type);
  const notifications = useNotifications();

  const replaced = <Updated extends Row>(record: Updated | undefined): Updated => {
    const stored = kept(record);
    set((rows) => rows.map((row) => (isSame(row, stored) ? stored : row)));
    return stored;
  };

  return {
    records,
    ready,
    loading,
    withAdapter,
    set,
    reset() {
      withAdapter(async (adapter) => {
        const samples = await (adapter as Resettable<Row>).reset?.();
        if (samples) set(samples);
      }).catch(() => {}); // It has been shown.
    },
    run: (ask, then) => withAdapter(async (adapter) => then(responseOrError(await ask(adapter)))),
    listed(answer) {
      set(rowsIn(answer));
      return answer;
    },
    created(record) {
      const stored = kept(record);
      set((rows) => [...rows, stored]);
      notifications.onSavedSuccessfully();
      return stored;
    },
    updated(record) {
      const stored = replaced(record);
      notifications.onSavedSuccessfully();
      return stored;
    },
    replaced,
    placed(record, added = record) {
      set((rows) =>
        rows.some(({ id }) => id === record.id)
          ? rows.map((row) => (row.id === record.id ? record : row))
          : [...rows, added],
      );
      return record;
    },
    deleted: (ids) => () => {
      set((rows) => rows.filter(({ id }) => id === undefined || !ids.includes(id)));
      notifications.onDeletedSuccessfully();
    },
  };
}

/** An operation that some adapters of a type lack, or do nothing in. There it fails. */
export function offered<Adapter, Name extends keyof Adapter>(
  adapter: Adapter,
  name: Name,
): NonNullable<Adapter[Name]> {
  const operation = adapter[name];
  if (typeof operation !== 'function' || operation === nothing)
    throw new Error("This can't be done here.");
  return operation.bind(adapter);
}

/** An adapter that gives nothing back has stored nothing. */
function kept<Row>(record: Row | undefined): Row {
  if (!record) throw new Error("This can't be saved here.");
  return record;
}

/** 12 and "12" are the same. Records that aren't stored yet are all different. */
const isSame = (one: Stored, other: Stored): boolean =>
  one.id !== undefined && String(one.id) === String(other.id);

/** A list, or the rows of a page that comes with its counts. Anything else has no rows. */
function rowsIn<Row>(answer: unknown): Row[] {
  const rows = Array.isArray(answer) ? answer : Object(answer).data;
  return Array.isArray(rows) ? rows : [];
}
