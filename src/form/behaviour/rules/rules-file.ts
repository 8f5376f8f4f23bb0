/** A form's rules file, as the company's designer writes it. */
import type { Listed } from '../../types';

/** An element by its name, or by its id as text. */
export type Reference = string;

export interface Rule {
  /** "matches" when it is missing. */
  method?: string;
  /** The answers with which the rule applies: any of these texts for each element. */
  when?: Record<Reference, Listed<unknown> | string>;

  /** Of "matches": what the new answer is compared with, and what follows. */
  matches?: { type?: string; data?: Listed<{ value: unknown }> };
  type?: string;
  data?: { status?: unknown };

  /**
   * Elements: to show or hide as the names of members, to be answered with the members' values, or
   * listed for the result of a calculation.
   */
  target?: Record<Reference, unknown> | Reference[];
  calculation?: string;

  /** Of "local_db": what is asked of a lookup table, and the elements that its columns fill. */
  table?: string;
  where?: Record<string, { type?: string; value?: Listed<Reference> }>;
  select?: Record<string, Listed<Reference>>;
  group?: Listed<string>;
  order?: Record<string, string>;
  actions?: Listed<RuleAction>;

  /** Of "api": what is asked, with answers as its parameters, and the elements that the reply fills. */
  apiID?: unknown;
  url?: string;
  params?: Record<string, Reference>;
  fields?: Record<string, Reference>;
}

export interface RuleAction {
  action?: string;
  params?: { target?: Listed<Reference> };
}

/** What holds for a form that opens with one of these statuses. */
export interface StatusRule {
  set_value?: Record<Reference, unknown>;
  visible?: Listed<Reference>;
  invisible?: Listed<Reference>;
}

/** Rules by the element whose change runs them, in order; `_` holds those by status. */
export type RulesFile = Record<Reference, Listed<Rule>> & {
  _?: { status?: Record<string, StatusRule> };
};
