/*
 * Passes a query to the adapter of submitted forms and keeps the rows it answers with; an answer
 * without rows empties the list.
 */
import type { Fields } from '../../host-page';
import type { SubmittedFormAdapter } from '../types';
import useRecords from './useRecords';

interface SubmittedForms extends SubmittedFormAdapter {
  data: Fields[];
  ready: boolean;
}

export default function useSubmittedForms(): SubmittedForms {
  const { records, ready, run, listed } = useRecords<'submittedForm', Fields>('submittedForm');
  return {
    list: (query) => run((adapter) => adapter.list(query), listed),
    data: records,
    ready,
  };
}
