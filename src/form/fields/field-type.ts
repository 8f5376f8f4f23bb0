import type { Id } from '../../core/values';
import type { MarkupHelper } from '../../shell/template-helpers';
import type { Report } from '../report/report';
import type {
  AnswerRecord,
  Answers,
  DefinitionMaps,
  FormElement,
  Instance,
  RepeatIndex,
} from '../types';

/**
 * All that the engine asks of a type of field. A type is a folder of its own and a line in
 * `list.ts`; what it leaves out has the engine's usual answer. A type may say more exactly what its
 * settings and values look like: `values({ answers }: Asked<TextValue>)`.
 */
export interface FieldType {
  /** The `objecttype` of its elements. */
  type: string;

  /** The members in which a new answer differs from an empty one, by who makes it. */
  empty?: EmptyAnswers;
  /** Mends the value of a stored answer before it is used. */
  repair?(answer: AnswerRecord): void;
  /** First answers from elsewhere, each time that a form opens or an instance is added. */
  prepare?(answer: AnswerRecord, element: FormElement, isNew: boolean): void;

  /** What the answer amounts to for calculations, rules and labels: texts, numbers or ids. */
  values?(asked: Asked): unknown[];
  /** What those values come to in a calculation; left out, nothing. */
  amount?(values: unknown[], element: FormElement): number | string;
  /** What to tell the worker when an answer is wanted and there is none. */
  missing?(answer: AnswerRecord, element: FormElement): string | false;
  /** The same for a locked element, in which people can't answer themselves. */
  missingIfLocked?(answer: AnswerRecord): string | false;
  /**
   * Answers one instance from elsewhere: through its input when it is drawn, else in the record.
   * Gives the input, if the type has one.
   */
  setValue?(id: Id, repeatIndex: RepeatIndex, value: unknown): HTMLElement | null;
  /** Offers texts to choose from beside the element's own, in place of those it offered before. */
  offer?(instance: Instance, texts: unknown[]): void;
  /**
   * The input that holds the whole answer of an instance. What a new instance begins with is stored
   * from there, and passed on, as if somebody had typed it.
   */
  control?(id: Id, repeatIndex: RepeatIndex): TextControl | null;
  /** What else follows once there is a further instance of it on the page. */
  added?(element: FormElement, repeatIndex: RepeatIndex): void;
  /** Of types whose elements have children, which are answered once for each of its entries. */
  repeats?: Repeating;

  /** Its answer is a text that people write, as `value.text`. */
  holdsText?: true;
  /** Rules of the company may ask for its answers in `when`. */
  isAskedByRules?: boolean;
  /** What lookups that are filtered by it look for, if not its values. */
  lookedFor?(value: unknown): unknown;
  /** What expressions in older definitions get as its value. */
  legacyValue?(value: unknown): unknown;
  /** Gets an answer ready with which another form begins: its media stay where they are. */
  copied?(answer: AnswerRecord, copy: Copy): void;
  /** It is answered with a place of a client's, whose zones a list may offer. */
  isPlace?: true;
  /** It is answered with assets, of the client and the place to which it is connected. */
  holdsAssets?: true;

  /** Enters what the element has to do with other elements. */
  index?(element: FormElement, maps: DefinitionMaps): void;

  /** Markup of the instance at `element.repeatedCount`: as a row of its own, in a cell of a table. */
  row(element: FormElement): string;
  cell(element: FormElement): string;
  /** What the template helper `getValue` writes: the `value` attribute of the instance's input. */
  shown?(element: FormElement, answer: AnswerRecord | undefined): string;
  /** What the template helper `getLocationValue` writes: when and where it was answered. */
  details?(value: unknown): string[];
  /** Settings that its markup has as attributes, in small letters. `getElement` tells them too. */
  attributes?: readonly ('choiceType' | 'paymentType')[];
  /** Template helpers that only fields of this type need. */
  helpers?: Record<string, MarkupHelper>;
  /** Brings to life what has come into the page: pads, previews, growing boxes. */
  mount?(inside: HTMLElement): void;

  /** What reports show of it. Left out, the template's own words stay. */
  report?: Reported;

  /** What people do in the field, in the order in which it is heard. `events.<type>` is made of it. */
  actions?: readonly Action[];
  /** What an action has beside the members that the table makes, by the action's name. */
  members?: Record<string, object>;
  /** What others ask of the field, as `objects.<type>`. */
  operations?: object;
}

/** For what has no place there. */
export const drawNothing = (): string => '';

/**
 * What a type has to say of its answer, if only that it says nothing: left out, a required question
 * could stay open, a sum would count 0 and a rule never apply, and nobody would hear of it.
 */
type Said = 'values' | 'amount' | 'missing' | 'setValue' | 'isAskedByRules' | 'report';

/** Nothing of all that. What a type does say stands below it: `...silent, missing: …`. */
export const silent = {
  values: undefined,
  amount: undefined,
  missing: undefined,
  setValue: undefined,
  isAskedByRules: false,
  report: undefined,
} satisfies Pick<FieldType, Said>;

export type TextControl = HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement;

/** How entries come and go: rows of a table, pages of a block, assets of a list. */
interface Repeating {
  /** The class of the node in which they are drawn. */
  bodyClass: string;
  /** Adds one. Gives its key, or nothing when there can't be another. */
  add(id: Id, repeatIndex: RepeatIndex): string | undefined;
  /** Whether lookups may fill the element with entries of their own. Left out, they may. */
  takesEntries?(element: FormElement): boolean;
  /** Brings one into the page, where only one is on show at a time. */
  show?(id: Id, repeatIndex: RepeatIndex, entry: RepeatIndex): void;
  /** Shows that there are none any more. */
  showNone?(id: Id, repeatIndex: RepeatIndex): void;
  /** Its children stand in the cells of a table. */
  hasColumns?: true;
  /** There is no room for buttons in the cells. */
  isNarrow?: true;
  /** An entry tells which asset it is; elsewhere it only stands for itself. */
  entriesNameAssets?: true;
}

/** What is copied of a form that the server holds. */
export interface Copy {
  sourceID: Id;
  withPhotos: boolean;
  withDrawings: boolean;
}

interface EmptyAnswers {
  /** For the open form. `preset` is what a choice rule wants in there, else an empty text. */
  opened?(element: FormElement, preset: unknown): Partial<AnswerRecord>;
  /** The same for a form in which nothing fills itself in, where a new answer may hold something. */
  none?(element: FormElement): Partial<AnswerRecord>;
  /** For a form that somebody opens later. */
  prefilled?(element: FormElement): Partial<AnswerRecord>;
  /** When a field is used that has no answer yet. Without it none is made. */
  touched?(element: FormElement, preset: unknown): Partial<AnswerRecord>;
}

interface Reported {
  /** The answer as text, or a number, of which 0 counts as no answer. */
  text?(answer: AnswerRecord, element: FormElement): unknown;
  /** What the conditions of a template look through, if not that text. */
  raw?(answer: AnswerRecord, element: FormElement): unknown;
  /** Shows the answer in its place in a report, if not as that text. */
  show?(place: HTMLElement, answer: AnswerRecord, element: FormElement, report: Report): void;
  /** The entries that are printed, of a type that repeats by itself. */
  entries?(answer: AnswerRecord): string[];
}

export interface Asked<Value = unknown> {
  element: FormElement;
  /** All answers of the element; `answerAt` finds the one that counts at an index. */
  answers: Answers<Value> | undefined;
  repeatIndex: RepeatIndex;
  /** As people read it, not as ids. */
  full: boolean;
}

/**
 * One binding: on these events of whatever carries one of these classes, `now` runs at once, or
 * `run` when the node has been quiet for a while. Several bindings may serve one action.
 */
export interface Action {
  action: string;
  /** Event names, separated by blanks; none when only other code calls the action. */
  on?: string;
  /** Class names, separated by blanks. */
  at?: string;
  /** The name of the handler, when it isn't `event`. */
  as?: string;
  /** Where the node is kept for those who ask later. */
  records?: 'activeElement' | 'activeElementCRM';
  /** Milliseconds of quiet, 25 when it isn't told. */
  delay?: number;
  /** Bindings with one key replace each other's pending run on a node. */
  key?: string;
  /** It only shows something: people may do it in a form that can only be read. */
  reads?: true;
  /** Answers false to refuse the event. */
  now?(node: HTMLElement, event: Event): unknown;
  // biome-ignore lint/suspicious/noExplicitAny: each action states what it takes and gives.
  run?(...given: any[]): unknown;
  /** Hears what the page itself posts to its window. */
  // biome-ignore lint/suspicious/noExplicitAny: each action knows its own messages.
  message?(data: any): void;
}

const byName = new Map<string, FieldType>();

/** Done by `list.ts`, so that the engine knows every type and none has to know the others. */
export function registerFieldTypes(types: readonly FieldType[]): void {
  for (const field of types) byName.set(field.type, field);
}

/** The type of an element, by its `objecttype`; nothing for one that this app doesn't know. */
export function fieldTypeOf(objecttype = ''): FieldType | undefined {
  if (byName.size === 0) throw new Error('Nobody has imported form/fields/list.ts.');
  return byName.get(objecttype);
}

/** How the entries of an element come and go, if each of them answers its children. */
export const repeatsOf = (element?: FormElement): Repeating | undefined =>
  fieldTypeOf(element?.objecttype)?.repeats;

export const isRepeating = (element?: FormElement): boolean => repeatsOf(element) !== undefined;

/** What a type is made of beside its name and its tables. */
export type FieldParts = Omit<FieldType, Said | 'type' | 'actions' | 'members' | 'operations'> & {
  [Member in Said]: FieldType[Member];
};

/** A type of field with the names and types of its tables. */
type Described<Type, Actions, Members, Operations> = FieldParts & {
  type: Type;
  actions?: Actions;
  members?: Members;
  operations?: Operations;
};

/**
 * Keeps the names and types of a field's tables, which `quillaven.api.form` shows to everybody. They
 * flow in a circle through it, so whatever stands in the tables states what it takes and returns.
 */
export const fieldType = <
  const Type extends string,
  const Actions extends readonly Action[] = readonly [],
  Members extends Record<string, object> = Record<never, object>,
  Operations extends object = object,
>(
  field: Described<Type, Actions, Members, Operations>,
): Described<Type, Actions, Members, Operations> => field;
