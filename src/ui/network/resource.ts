/*
 * Reads, changes and archives documents, and supplies their categories and subcategories to React
 * components. Dates are `Dayjs` objects in the components and `YYYY-MM-DD` texts in edit commands.
 * The two category lists are kept in module variables that the fetching functions fill and the
 * hooks look at first, so components mounted later can share one answer.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { useEffect, useState } from 'react';
import type { AdapterResource, ChangeReply, Id } from '../adapters/types';
import type { Fields } from '../host-page';
import { accepted, ask, sendCommand } from './answers';
import { rowsOf } from './lists';
import { createPayload } from './payloads';
import { idMap, rowAction } from './row-action';

const PATH = '/resource/';

/**
 * Turns each date at the top level into its day, such as 2027-03-05, and passes other values on as
 * they are. Dates inside nested objects aren't reached.
 */
export function editResourceRequestPayload(resource: AdapterResource): Fields {
  const fields = Object.entries(resource).map(([name, value]) => [name, dayText(value)]);
  return createPayload(undefined, 'edit', Object.fromEntries(fields));
}

/**
 * The reply isn't put through `accepted` here, as it is in `fetchResource`.
 */
export const postResource = (payload: Fields): Promise<ChangeReply> =>
  sendCommand('/resource', payload);

/** Archives them. */
export const deleteResource = (resourceIds: readonly Id[] = []): Promise<ChangeReply> =>
  rowAction('crm_location_resource_list_action', 'archive', idMap(resourceIds));

/**
 * Throws when the request fails or is refused, and gives undefined when an accepted reply has no
 * payload.
 */
export async function fetchResource(resourceID: Id): Promise<AdapterResource | undefined> {
  const command = createPayload(undefined, 'load', { id: resourceID });
  return accepted(await sendCommand<{ payload?: AdapterResource }>(PATH, command)).payload;
}

/**
 * Being ready means that the asking is over, not that there are rows: categories can be ready with
 * false.
 */
interface Loaded<Data> {
  isReady: boolean;
  data: Data;
}

/** One document with its dates, read once. It isn't ready as long as it can't be had. */
export function useFetchResource(resourceID: Id): Loaded<AdapterResource | undefined> {
  const [data, setData] = useState<AdapterResource>();
  useEffect(() => {
    fetchResource(resourceID).then(
      (resource) =>
        resource &&
        setData({ ...resource, expiry: dayOf(resource.expiry), date: dayOf(resource.date) }),
      () => {},
    );
  }, []);
  return { isReady: data !== undefined, data };
}

const dayText = (date: unknown): unknown =>
  dayjs.isDayjs(date) || date instanceof Date ? dayjs(date).format('YYYY-MM-DD') : date;

/**
 * A missing or empty date and the server's all-zero one become undefined, because a `Dayjs` made
 * from them would be no real day.
 */
const dayOf = (date: unknown): Dayjs | undefined =>
  date && date !== '0000-00-00' ? dayjs(String(date)) : undefined;

export interface ResourceCategory {
  id: Id;
  value: string;
}

export interface ResourceSubcategory extends ResourceCategory {
  categoryID: Id;
}

/** Both stay for the life of the page, once the server has sent them. */
let categories: ResourceCategory[] | undefined;
let subcategories: ResourceSubcategory[] | undefined;

interface TitledRow {
  id: Id;
  title: string;
  categoryID: Id;
}

/** False when the server is out of reach. It has the rows in a list or under keys. */
async function fetchTitled(type: string, command: string): Promise<TitledRow[] | false> {
  // `Object.values` serves both forms: a list stays as it is, and rows under 4 and 5 become a list
  // of two. A reply without a payload reaches `rowsOf` as undefined and throws.
  const reply = accepted(await ask<{ payload?: object }>(PATH, createPayload(type, command)));
  return reply && rowsOf(reply.payload && Object.values(reply.payload));
}

/** False when they can't be had. */
export async function resourceCategory(): Promise<ResourceCategory[] | false> {
  // A refusal and a malformed reply end as false too, and categories loaded earlier are left in
  // place.
  const rows = await fetchTitled('category', 'fetch').catch(() => false as const);
  if (!rows) return false;
  categories = rows.map(({ id, title }) => ({ id, value: title }));
  return categories;
}

export function useResourceCategory(): Loaded<ResourceCategory[] | false> {
  const [data, setData] = useState<ResourceCategory[] | false>(categories ?? []);
  // With a cached list the hook is ready on its first render.
  const [isReady, setReady] = useState(categories !== undefined);
  useEffect(() => {
    // Only a cached list with rows spares the request; after an empty one the server is asked
    // again.
    if (categories?.length) return;
    void resourceCategory().then((result) => {
      setData(result);
      setReady(true);
    });
  }, []);
  return { isReady, data };
}

/**
 * IDs may be numbers or texts, so both sides are compared as text: "2" matches 2.
 */
const ofCategory = (categoryID: Id): ResourceSubcategory[] =>
  (subcategories ?? []).filter((row) => String(row.categoryID) === String(categoryID));

/** Those of one category, or none when the server is out of reach. All of them come at once. */
export async function fetchResourceSubcategories(categoryID: Id): Promise<ResourceSubcategory[]> {
  // Unlike in `resourceCategory`, a refusal isn't caught here, so callers have to handle the
  // rejection.
  const rows = await fetchTitled('subcategory', 'fetchAll');
  if (!rows) return [];
  // The cache takes the rows of every category, so a later change of category needs no request.
  subcategories = rows.map(({ id, categoryID, title }) => ({ id, categoryID, value: title }));
  return ofCategory(categoryID);
}

export function useResourceSubcategory(categoryID: Id): Loaded<ResourceSubcategory[]> {
  const [data, setData] = useState(subcategories ?? []);
  const [isReady, setReady] = useState(subcategories !== undefined);
  useEffect(() => {
    // Belongs to one run of the effect. If the category changes from 2 to 3 while 2 is still
    // loading, the cleanup clears it, and the late rows of 2 can't replace those of 3.
    let isWanted = true;
    const show = (rows: ResourceSubcategory[]): void => {
      if (!isWanted) return;
      setData(rows);
      setReady(true);
    };
    // Rows in the cache are shown without asking. If the request is rejected instead, neither
    // state is touched.
    if (subcategories) show(ofCategory(categoryID));
    else fetchResourceSubcategories(categoryID).then(show, () => {});
    return () => {
      isWanted = false;
    };
  }, [categoryID]);
  return { isReady, data };
}
