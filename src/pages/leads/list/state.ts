import type { LeadStatus } from '../../../api/db/lead';
import type { Id } from '../../../core/values';
import type { Popup, VirtualList } from '../../../page-kit';
import type { ListedLead } from './rows';

/** What the list shows and goes by. `leadlistPage` is the same object. */
export const state = {
  /** The company's stages, the least promising first. */
  list: {} as Record<string, LeadStatus>,
  /** Their titles by id. */
  pipelines: {} as Record<string, string>,
  /** 0 in a company without pipelines. */
  selectedPipeline: 0 as Id,
  /** The stage whose leads are shown, or "all". */
  leadStatusID: 'all' as Id,
  /** Whose leads are listed, 0 for everybody's. */
  clientID: 0 as Id,
  listdata: [] as ListedLead[],
  vList: undefined as VirtualList<ListedLead> | undefined,

  /** Whether people pick a lead for another screen, which waits for `promise`. */
  inModal: false,
  modalObject: undefined as Popup | undefined,
  promise: undefined as { resolve(leadID: Id): void; reject(): void } | undefined,
};

/** The stages of the pipeline on show. */
export const stagesOnShow = (): LeadStatus[] =>
  Object.values(state.list).filter(
    ({ pipelineID }) => Number(pipelineID) === Number(state.selectedPipeline),
  );

/** Where the list stands: on its own page, on a client's card or in the popup, whichever came last. */
export const listArea = (): HTMLElement | undefined =>
  [...document.querySelectorAll<HTMLElement>('#leadlistPage')].at(-1);
