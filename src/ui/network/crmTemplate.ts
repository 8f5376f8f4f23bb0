import type { CrmTemplate } from '../adapters/types';
import type { Fields } from '../host-page';
import { accepted, ask, sendCommand } from './answers';

/** Nothing when the server is out of reach. */
export async function list(): Promise<CrmTemplate[] | undefined> {
  const command = { type: 'universal', post: 'crm_template_list', _ajax: true, global: true };
  const reply = accepted(await ask<{ payload?: CrmTemplate[] }>('/', command));
  return reply ? reply.payload : undefined;
}

/** The same command as for the list: a template makes it a new one. */
export async function create(
  template: CrmTemplate,
  type?: string,
  meta?: Fields,
): Promise<CrmTemplate> {
  const command = {
    type: 'universal',
    post: 'crm_template_list',
    global: true,
    template,
    _ajax: 'true',
    ...meta,
    ...(type && { templateType: type }),
  };
  const { payload } = accepted(await sendCommand<{ payload?: CrmTemplate }>('/', command));
  return { ...template, id: template.id || payload?.id };
}
