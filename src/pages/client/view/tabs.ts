/*
 * Describes the tabs as data, tying each name to its button, its pane and the function that draws
 * it. The name is also the key by which a tab is loaded: the client page asks for `billing` and
 * `accounts` literally, so a renamed tab must be renamed there too.
 */
import { myNS } from '../../../namespace';
import type { Page } from '../../../page-kit';
import { appFlags } from '../../../records/permissions';
import type { RecordTab } from '../../record-tabs';
import { drawAccounts, offersAccounts } from './accounts';
import { drawBilling } from './billing';
import { drawJobs } from './jobs';
import { drawNotes } from './notes';
import { drawPipeline } from './pipeline';

/** The tabs of the client's card, in the order of their buttons. People begin with the first. */
export const tabs: readonly RecordTab<Page>[] = [
  {
    name: 'billing',
    title: 'Client',
    icon: 'person',
    pane: 'clientViewBilling',
    draw: drawBilling,
  },
  {
    name: 'jobs',
    title: 'Jobs',
    icon: 'work',
    pane: 'clientViewJobs',
    draw: drawJobs,
  },
  {
    name: 'notes',
    title: 'Notes',
    icon: 'document',
    pane: 'clientViewNotes',
    draw: drawNotes,
  },
  {
    name: 'pipeline',
    title: 'Pipeline',
    icon: 'chart',
    pane: 'clientViewPipeline',
    // A function, so that the flag is read when the question is asked and not when this module
    // loads.
    isOffered: () => appFlags(myNS.flags.PHONE_LEADS),
    draw: drawPipeline,
  },
  {
    name: 'accounts',
    title: 'Accounts',
    icon: 'calculator',
    pane: 'clientViewAccounts',
    isOffered: offersAccounts,
    draw: drawAccounts,
  },
];
