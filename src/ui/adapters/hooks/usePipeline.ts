/*
 * Fetches the pipelines of a company and keeps the rows of the last answer. `set` changes only
 * what the screen shows, as it doesn't ask the adapter.
 */
import type { Fields } from '../../host-page';
import type { PipelineAdapter } from '../types';
import useRecords, { type KeptList } from './useRecords';

interface Pipelines extends KeptList<Fields>, Pick<PipelineAdapter, 'list'> {
  pipelines: Fields[];
}

/** The stages through which the company's leads go. */
export default function usePipeline(): Pipelines {
  const { records, ready, set, reset, run, listed } = useRecords('pipeline');
  return {
    reset,
    list: (companyID) => run((adapter) => adapter.list(companyID), listed),
    set,
    pipelines: records,
    ready,
  };
}
