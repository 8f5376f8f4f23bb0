import type { Id, ListReply, SearchQuery } from '../adapters/types';
import { DbTableHelpers, type TableRequest } from '../helpers/dbtable-helpers';
import type { Fields } from '../host-page';
import { accepted, replyIn } from './answers';

type Paging = Pick<TableRequest, 'start' | 'length'>;

/** A page of a server's list: 50 rows from the first, unless `paging` says otherwise. */
export const fetchList = async <Row = Fields>(
  post: string,
  data?: Fields,
  paging?: Paging,
): Promise<ListReply<Row>> => accepted(await fetchReply<Row>(post, data, paging));

/** The same, for those who hand over the whole answer: a refusal is one like any other. */
export const fetchReply = async <Row = Fields>(
  post: string,
  data?: Fields,
  paging?: Paging,
): Promise<ListReply<Row>> => replyIn(await DbTableHelpers.fetchAsync({ post, data, ...paging }));

/** Pages are counted from 0. */
export const pageOf = (page: number, pageSize: number): Required<Paging> => ({
  start: page * pageSize,
  length: String(pageSize),
});

/** For those who can't do without the rows. */
export function rowsOf<Row>(rows: Row[] | undefined): Row[] {
  if (!Array.isArray(rows)) throw new Error('The company server has sent no list.');
  return rows;
}

/** The one row that a report has for an id, or null. */
export async function findRow(script: string, filter: string, id: Id): Promise<Fields | null> {
  const { data } = await fetchList(script, { [filter]: id });
  return rowsOf(data)[0] ?? null;
}

/** The text that a query looks for. */
export function searchText(query?: SearchQuery | null): string {
  if (typeof query === 'string') return query;
  const search = query instanceof Object ? query.search : undefined;
  return String(search ?? '');
}
