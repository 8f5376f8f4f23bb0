import type { ReactNode } from 'react';
import { DataGridHelpers } from '../datagrid-helpers';
import type { CellParams } from '../grid/types';
import type { Fields } from '../host-page';
import { refuseOffLine } from '../network/company-server';
import { cleanse, name } from './contact-names';
import {
  DbTableHelpers,
  plainForm,
  type TableCallbacks,
  type TableReply,
  type TableRequest,
  tellOutcome,
} from './dbtable-helpers';

export { cleanDirtyProperties } from './contact-names';
export { generateCustomFieldsPayload } from './detail-rows';
export { cleanse, name };

interface Option {
  value?: unknown;
  label?: string;
}

type FetchOptions = Partial<TableRequest & TableCallbacks>;

export const titles = ['Mr', 'Mrs', 'Ms', 'Dr'];

/** The choices that a list of the server's gives; none when it can't be had. */
async function choices(
  post: string,
  read: (data: unknown) => Option[],
  options: FetchOptions = {},
): Promise<Option[]> {
  let found: Option[] = [];
  const onSuccess = ({ data }: TableReply): void => {
    found = read(data);
  };
  await DbTableHelpers.fetch({ post, onSuccess, ...options });
  return found;
}

type TitledRows = Record<string, { title?: string }>;

const optionOf = ({ title }: { title?: string }): Option => ({ value: title, label: title });

/** These two are there without being asked for. */
const STANDARD = ['Active', 'Inactive', '', ' '];

/** The server has the statuses in a list, or under their names or numbers. */
export const statuses = (fetchOptions?: FetchOptions): Promise<Option[]> =>
  choices(
    'crm_client_statuses',
    (data) =>
      Object.entries((data ?? {}) as TitledRows)
        .filter(([key, { title = '' }]) => {
          const status = Number.isNaN(Number(key)) ? key : title;
          return title && !STANDARD.includes(status);
        })
        .map(([, row]) => optionOf(row)),
    fetchOptions,
  );

export const clientTypes = (fetchOptions?: FetchOptions): Promise<Option[]> =>
  choices(
    'crm_client_types',
    (data) => Object.values((data ?? {}) as TitledRows).map(optionOf),
    fetchOptions,
  );

export const clientNames = (fetchOptions?: FetchOptions): Promise<Option[]> =>
  choices(
    'crm_report_client',
    (data) =>
      (data as { id: unknown; companyname: string }[]).map(({ id, companyname }) => ({
        value: id,
        label: companyname,
      })),
    fetchOptions,
  );

/** Posts to the page itself, or to a page of the same site, which knows the user by its cookies. */
export function fetch({
  url = location.href,
  post,
  start = 0,
  length = 50,
  data = {},
  ...callbacks
}: { url?: string; post: string; data?: Fields } & Pick<TableRequest, 'start' | 'length'> &
  TableCallbacks): Promise<TableReply | undefined> {
  const form = { global: 'true', post, type: 'crm', _ajax: 'true' };
  const send = async (): Promise<Response> => {
    refuseOffLine();
    return window.fetch(url, {
      method: 'POST',
      headers: { 'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8' },
      body: plainForm({ ...form, 'data[start]': start, 'data[length]': length, ...data }),
    });
  };
  return tellOutcome(send, callbacks, () => false);
}

/** A cell with a link to the client that the row belongs to. */
export const contactLinkRenderer = (params: CellParams, entity: string): ReactNode => {
  const client = params.row?.crmid;
  if (!client) return params.value as ReactNode;
  const address = `/crm/clients/edit/?id=${encodeURIComponent(String(client))}`;
  return DataGridHelpers.linkRenderer(params, address, entity);
};

export const ContactHelpers = {
  contactLinkRenderer,
  fetch,
  cleanse,
  statuses,
  clientTypes,
  clientNames,
  name,
  titles,
};

export default ContactHelpers;
