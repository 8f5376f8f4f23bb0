/*
 * Lists jobs through the adapter and keeps the rows of the last answer, while a refused request
 * leaves the earlier rows in place.
 */
import type { Fields } from '../../host-page';
import type { JobAdapter } from '../types';
import useRecords from './useRecords';

interface Jobs extends JobAdapter {
  data: Fields[];
  ready: boolean;
}

export default function useJobs(): Jobs {
  const { records, ready, run, listed } = useRecords<'job', Fields>('job');
  return {
    list: (query, extra = {}) => run((adapter) => adapter.list(query, extra), listed),
    data: records,
    ready,
  };
}
