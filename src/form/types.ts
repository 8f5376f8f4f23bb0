/**
 * A form's definition and its answers: plain records, as their files hold them. The order of their
 * keys decides the bytes of a file and its digest, so it is kept.
 */
import type { Id } from '../core/values';

/** Lists may come as records with the keys "0", "1" and so on. Read them with `listed`. */
export type Listed<Item> = Item[] | Record<string, Item>;

export const listed = <Item>(list: Listed<Item> | undefined | null): Item[] =>
  Object.values(list ?? {});

export interface Definition {
  header: Listed<Header>;
}

export interface Header {
  name?: string;
  content: Settings;
  subheader: Listed<Section>;
}

/** A flag of a definition: true, 1, "1", "true" and their opposites. `answers/flags.ts` reads them. */
export type Flag = boolean | number | string | null;

/** What the company has set for an element. Each field type knows its own settings. */
export interface Settings {
  question?: string;
  visible?: Flag;
  required?: Flag;
  locked?: Flag;
  ignoreIfHidden?: Flag;
  [name: string]: unknown;
}

/** A section, a field or a child of a repeating element. */
export interface FormElement<Content = Settings> {
  id: Id;
  name: string;
  objecttype: string;
  content: Content;
  /** Of a repeating element: what each of its entries answers. */
  children?: Listed<FormElement>;
  /** The index that is being drawn; the last one stays. */
  repeatedCount?: RepeatIndex;
}

export interface Section extends FormElement {
  question: Listed<FormElement>;
}

/**
 * Which instance of an element: "0" for a single one and the first of a repeatable section, then
 * "1", "2" … Entry 3 of a repeating element that itself sits at "1" is "1_3".
 */
export type RepeatIndex = number | string;

/** What has been answered in one instance of an element. */
export interface AnswerRecord<Value = unknown> {
  id: Id;
  repeatedCount: RepeatIndex;
  type: string;
  objectname: string;
  visible?: Flag;
  required?: Flag;
  value?: Value;
  /** The answer is a picture of a signature, not its strokes. */
  hasBase64?: boolean;
}

/** One of the places where an element is answered. */
export interface Instance {
  id: Id;
  repeatedCount: RepeatIndex;
}

/** The answers of one element by repeat index. */
export type Answers<Value = unknown> = Record<RepeatIndex, AnswerRecord<Value>>;

/** The answers of a form by element id, as its store folder and the server keep them. */
export type AnswerData = Record<string, Answers>;

/** Pairs of element ids that belong together: the first key is where a change begins. */
export type Links = Record<string, Record<string, Id>>;

/**
 * What is remembered of a choice between two taps: the option chosen last or, where several can be,
 * which were switched on (1) or off (2).
 */
export type LastChoice = string | Record<string, 1 | 2>;

/** What choosing an option does to other elements, as the definition has it. */
export interface ChoiceRule {
  visible?: Flag;
  required?: Flag;
  set_value?: unknown;
}

interface ChoiceRuleEntry {
  valEntry: string;
  valText: string;
  events: ChoiceRule;
}

/** What a definition is looked up by. Built in one walk when a form is loaded. */
export interface DefinitionMaps {
  /** Elements by id: the definition's own objects, so a change through one is seen by all. */
  formFlat: Record<string, FormElement>;
  /** Ids by name. */
  formAssoc: Record<string, Id>;
  /** Parents: a section is its own, an element has its section, a child its repeating element. */
  formSubheaders: Record<string, Id>;
  /** Choice rules by the element that they change, then by the choice, then by the option's text. */
  eventMap: Record<string, Record<string, Record<string, ChoiceRuleEntry>>>;
  /** Choices to those whose options follow them. */
  formLinkedList: Links;
  /** Choices to where their texts are copied. */
  formCopyToEvent: Links;
  /** Text fields to those that copy them. */
  formCopyFromEvent: Links;
  /** Calculations to the payments that take their amount from them. */
  formPaymentCalc: Links;
  /** The form's calculations while it is loading. */
  formCalcParse: FormElement[];
  /** Names of elements to the calculations that use them. */
  formCalcReact: Record<string, { repeatable: Repeats; targets: Record<string, Repeats> }>;
  /** Names of calculations to the elements that they use. */
  formCalcObject: Record<string, Record<string, Repeats>>;
}

/** Whether an element can stand in a form more than once; a section tells it as a number. */
export type Repeats = boolean | number;
