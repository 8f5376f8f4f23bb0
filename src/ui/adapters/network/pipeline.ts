/*
 * Fetches the lead pipelines in one request without page fields, and checks the reply before
 * giving its rows.
 */
import { accepted, sendCommand } from '../../network/answers';
import type { ListReply, PipelineAdapter } from '../types';

/** All of the company's at once. */
export default {
  async list() {
    const command = { post: 'crm_lead_pipeline', type: 'dbtable', _ajax: 'true', global: 'true' };
    return accepted(await sendCommand<ListReply>('/', command)).data;
  },
} satisfies PipelineAdapter;
