import type { LeadStatus } from '../../../api/db/lead';
import type { Lead } from '../../../api/network/catalogue/leads';
import type { Id } from '../../../core/values';
import { activePage, find } from '../../../page-kit';

/** The lead in the editor. `leadnewPage` is the same object. */
export const editor = {
  /** 0 until the server has saved it. */
  id: 0 as Id,
  /** As the server has it, or with what a new one begins. */
  leadData: {} as Partial<Lead>,
  /** The company's stages, the least promising first. */
  leadStatus: {} as Record<string, LeadStatus>,
  /** The titles of its pipelines by id. */
  pipeline: {} as Record<string, string>,
  /** Of the next contact detail that people add for a new client. */
  detailNumber: 0,
};

export const inEditor = <Type extends HTMLElement = HTMLElement>(selector: string): Type =>
  find(activePage()?.element ?? document, selector);
