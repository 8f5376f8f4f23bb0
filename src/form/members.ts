import type * as catalogue from '../api/db/form/catalogue';
import type { Id } from '../core/values';
import type { EventsOf } from './binding/events';
import type { fieldTypes } from './fields/list';
import type { AnswerData, Definition, FormElement, RepeatIndex } from './types';

type Field = (typeof fieldTypes)[number];

/** What this room puts into `quillaven.api.form` when it loads. */
export interface FormMembers extends SavingMembers {
  init(formID: Id): void;
  clear(): void;

  load(success?: (definition: Definition) => void, fail?: Fail, answers?: AnswerData): void;
  loadPromise(answers?: AnswerData): Promise<Definition>;
  /** Takes a form that the server holds, with its answers and rules as they came. */
  loadforSubmittedMode(
    definition: Definition,
    answers: AnswerData,
    rules?: unknown,
    /** The server's answers, when others are to be shown. */
    recorded?: AnswerData,
  ): void;
  /** Enters what an element does to others into the open form's maps. */
  extractEvent(element: FormElement): void;
  loadStored: StoredAnswers;
  fail: Fail;
  /** The company's forms, not the worker's. */
  update: typeof catalogue.update.query;
  getList: typeof catalogue.getList.query;

  render(page: HTMLElement): void;
  _render(page: HTMLElement): void;
  /** Brings to life what has been put into the form since it was drawn. */
  initContainer(inside: HTMLElement): void;
  /** Shows where the form was begun, and finds it out when nobody has yet. */
  getFormGeocoords(heading: ParentNode): Promise<void>;

  /** Which instance of which element a node belongs to. */
  getElement(node: Element): ElementDescriptor;
  /** The `object-container` around a node, or the node itself. */
  getContainer(node: Element): HTMLElement | null;

  /** Runs an action with the node once the node has been quiet under that key. */
  exec<Node extends Element>(
    node: Node,
    action: (node: Node) => unknown,
    delay?: number | null,
    key?: string | null,
  ): void;

  /** The stored value; false when there is no such answer. */
  getValue(id: Id, repeatIndex: RepeatIndex): unknown;
  setValue(id: Id, repeatIndex: RepeatIndex | null, value: unknown): unknown;

  prepareStore(element: FormElement, repeatIndex: RepeatIndex): void;
  prepareStoreEx(answers: AnswerData, element: FormElement, repeatIndex: RepeatIndex): void;
  /** Makes or mends the answer, so that it can be read and written. False when there can be none. */
  checkIfObjectIsValid(id: Id, repeatIndex?: RepeatIndex | null): boolean;
  checkVisibility(id: Id, repeatIndex: RepeatIndex): boolean;
  checkValue(id: Id, repeatIndex: RepeatIndex): unknown;

  /** Shows a new answer wherever labels mention it. */
  labelEmitter: { emit(id: Id, repeatIndex: RepeatIndex): void };

  eleHelper: { getValue(node: Element): string | undefined };

  events: {
    [Type in Field as Type['type']]: EventsOf<
      NonNullable<Type['actions']>,
      NonNullable<Type['members']>
    >;
  };
  objects: { formObject: FormObjectOperations } & {
    [Type in Field as Type['type']]: NonNullable<Type['operations']>;
  };
}

/** Keeps the answers of the open form on the device, and hands them in. */
export interface SavingMembers {
  /**
   * Saves at once. `done` is called when the answers are in the folder, never after a failure: the
   * worker has been told. With `leaving` it waits for the server to have them too; a worker who
   * doesn't want to wait stays in the form, and then it isn't called either.
   */
  save(done?: (() => void) | null, toast?: boolean, push?: boolean, leaving?: boolean): void;
  /** Saves soon: a burst of calls saves once. */
  saveForm(): void;
  /** A save each minute while a form is on show. */
  startSaveFormTimer(): void;
  stopSaveFormTimer(): void;
  /** The copy that is written between two saves, every 15 seconds. */
  dump: Autosave;
  /** Writes answers into any store folder; `force` does so though no form is on show. */
  writeDataJSON(storeID: Id, answers: AnswerData, force?: boolean): Promise<true>;
  /** Tells the server soon which media the folder holds. */
  writeMeta(): void;
  getSerializedFormData(): string;
  updateContentHash(): Promise<void>;
  storeDataFix(): void;

  /** True when something follows: the question before a form is sent, or the way back to its job. */
  submit(): Promise<boolean | undefined>;
  /** The worker has confirmed it. Settles when the work has begun. */
  performSubmit(): Promise<void>;
  /** Sends what the server lacks of a form that it holds. */
  performSubmittedRoutine(toast?: boolean): Promise<void>;
  /** Saves a form of a job, which goes in with the job. */
  complete(done?: () => void): void;
  submitCancel(): void;
}

interface Autosave {
  timer: unknown;
  alternate: boolean;
  initiate(): void;
  exec(): void;
  force(): void;
  clear(): void;
}

export type Fail = (error?: unknown) => void;

/** All of it as text, as the page's attributes have it. */
export interface ElementDescriptor {
  id: string;
  repeatedCount: string;
  name: string;
  type: string;
  /** Of text and choice fields. */
  choiceType?: string;
  /** Of payments. */
  paymentType?: string;
}

export interface StoredAnswers {
  /** The store folder that was read last, from which `exists` and `dump` read. */
  timestamp: Id;
  begin(folder: Id, success: Found, fail: () => void, lastFile?: string): void;
  checkDump(folder: Id, success: Found, fail: () => void): void;
  exists(file: string, yes: Found, no: () => void): void;
  dump(file: string, success: Found, fail: () => void): void;
}

type Found = (answers: AnswerData) => void;

/** Reads and changes an instance of any type. */
export interface FormObjectOperations {
  getValue(id: Id, repeatIndex: RepeatIndex, full?: boolean): unknown[];
  /** Without an index every instance is answered. Gives the last input, if there is one. */
  setValue(id: Id, repeatIndex: RepeatIndex | null, value: unknown): HTMLElement | null | false;
  setRequired(id: Id, repeatIndex: RepeatIndex, value: unknown): void;
  isVisible(id: Id, repeatIndex: RepeatIndex): boolean;
  setVisible(id: Id, repeatIndex: RepeatIndex | null, value: unknown): void;
  /** The index at which the element is answered, as seen from another's index. */
  getRepeatedIndex(id: Id, repeatIndex?: RepeatIndex | null): RepeatIndex | false;
  getRepeatedIndexs(id: Id, repeatIndex?: RepeatIndex | null): RepeatIndex[] | false;
  getObjectDOM(id: Id, repeatIndex: RepeatIndex): HTMLElement | null;
  appendError(id: Id, repeatIndex: RepeatIndex, message: string): void;
  fadeOutEl(element: HTMLElement | null | undefined): void;
  triggerChange(id: Id, repeatIndex: RepeatIndex): void;
  dataIsRepeatable(record: { id: Id }): number | false;
  dataIsRepeatInRepeat(record: { id: Id }): boolean;
  isRepeatable(nameOrID: Id): number | false;
  isRepeatInRepeat(nameOrID: Id): boolean;
  hasRepeatedEntries(id: Id, repeatIndex: RepeatIndex): boolean;
  /** False when the instance has to be answered and isn't; then the worker has been shown it. */
  validate(id: Id, repeatIndex: RepeatIndex): boolean;
  /** Adds a row or a page from elsewhere. Gives its key, or nothing when there is none. */
  addRepeatableEntry(id: Id, repeatIndex: RepeatIndex): string | undefined;
  /** Takes all entries away. */
  clearRepeatable(id: Id, repeatIndex: RepeatIndex): void;
  /** Offers what is ticked in a choice to those that are linked to it. */
  handleLinkedList(control: HTMLInputElement | HTMLSelectElement): void;
}
