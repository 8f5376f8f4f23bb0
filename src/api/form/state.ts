import type { Id, Switch } from '../../core/values';
import type { AnswerData, Definition, DefinitionMaps, LastChoice } from '../../namespace';
import type { PhotoBrowser, Popup } from '../../page-kit';

/** What the head of an open form shows, and the answers it began with. */
export interface FormDetails {
  version?: Id;
  title?: string;
  description?: string;
  location?: string;
  latitude?: number | string;
  longitude?: number | string;
  dateCreated?: string;
  timeCreated?: string;
  templateData?: AnswerData;
}

/** What a definition and its answers fill. Nothing is there before the first form has opened. */
export interface OpenFormMaps extends DefinitionMaps {
  /** The definition; an empty record when none is read. */
  formData: Definition | Record<string, never>;
  storeData: AnswerData;
  /** The rules of the form's own rules file. */
  formEvent: Record<string, unknown>;
  /** Answered choices that carry rules, by element and repeat index. */
  formProcessList: Record<string, Record<string, boolean>>;
  /** Elements to the labels that mention them. */
  formLabelHook: Record<string, Record<string, Id>>;
}

/** The one open form: which it is, how it was opened and what is being worked on. */
export interface OpeningState {
  formID: Id;
  /** The row of this opening, or the server's id of a submission. */
  formSaveID: Id;
  /** The folder of its answers. */
  storeID: Id;
  jobID: Id;
  /** The server's id of its submission. */
  syncSFID: Id;
  /** Proves that this device may change a copy that the server holds. */
  editingToken: string;
  /** Made anew for each opening. */
  formGUID: string;
  /**
   * Ends when people leave the form. What arrives late (a position, an upload, a file) is written for
   * the opening that asked for it or not at all.
   */
  signal: AbortSignal;
  kioskMode: Switch;
  /** This opening has begun the form. */
  firstRun: boolean;
  /** Its answers were begun earlier, here or on another device. */
  hasStoredAnswers: boolean;
  /** The worker has completed it or queued it for the server. */
  isHandedIn: boolean;
  /** The answers with which it was handed in; none while it is being filled in. */
  recorded: AnswerData | null;
  /** The server holds the form. */
  submittedMode: boolean;
  submittedModeCompliance: boolean;
  /** People only look at it: nothing they do changes it. */
  readOnly: boolean;
  options: { status: number; statusText: string };
  formExtraData: FormDetails | null;
  extraData?: FormDetails;
  formExtraStoreData: Record<string, unknown>;
  /** Its definition has been read. */
  loaded?: boolean;
  /** The definition is being read, or rules replayed before anything is drawn. */
  loading?: boolean;
  inRender: boolean;
  inForm: boolean;
  /** A form is about to be shown. Nothing may be sent in until it is clear which. */
  isOpening: boolean;
  /** Runs the rules of `formEvent`. */
  eventV1: FormRules | null;
  /** The last choice of each choice element, by repeat index. */
  formMultipleLC: Record<string, Record<string, LastChoice>>;
  /** The node whose action was called for last. */
  activeElement: HTMLElement | null;
  /** The client or location field that an open list is for. */
  activeElementCRM?: HTMLElement;
  /** The payment field whose popup is open. */
  payElement: HTMLElement | null;
  payPopup?: Popup;
  /** The photo field whose photos are on show. */
  photoViewEle: HTMLElement | null;
  photoBrowserDark: PhotoBrowser | null;
  /** The sketch field that was opened last. */
  canvasElement: HTMLElement | null;
  /** Plays a recording. */
  mediaObject: HTMLMediaElement | null;
  /** The map on which a text field's place is picked. */
  gmapsModal: Popup | null;
  gmapElem: HTMLElement | null;
  gmap?: unknown;
  showMapCallback: (() => void) | null;
  /** The keypad that guards the way out of a locked form, and whether it lets people back. */
  securityKeypadModal: Popup | null;
  securityKeypadModalBack: boolean;
  /** The question before a form is sent. */
  submitModal: Popup | null;
  /** Lets a second tap on "Submit" take the place of the first. */
  performSubmitTimer: ReturnType<typeof setTimeout> | null;
  /** Tells of saves and submissions. */
  toast: { show(text: string): void } | null;
}

export interface FormRules {
  /** Applies what the rules say of the status with which the form has opened. */
  warmup(): void;
  handleEvent(value: unknown, id: Id, repeatIndex: Id): void;
}

type UntilFirstForm<Maps> = { [Name in keyof Maps]: Maps[Name] | null };

export type FormState = OpeningState & UntilFirstForm<OpenFormMaps>;

/** How the record stands when the page has loaded. */
export const initialState = (): FormState => ({
  formID: 0,
  formSaveID: 1,
  storeID: 1,
  jobID: 0,
  syncSFID: 0,
  editingToken: '',
  formGUID: '',
  signal: new AbortController().signal,
  kioskMode: 0,
  firstRun: false,
  hasStoredAnswers: false,
  isHandedIn: false,
  recorded: null,
  submittedMode: false,
  submittedModeCompliance: false,
  readOnly: false,
  options: { status: -1, statusText: 'Ok' },
  formExtraData: null,
  formExtraStoreData: {},
  inRender: false,
  inForm: false,
  isOpening: false,
  eventV1: null,
  formMultipleLC: {},
  activeElement: null,
  payElement: null,
  photoViewEle: null,
  photoBrowserDark: null,
  canvasElement: null,
  mediaObject: null,
  gmapsModal: null,
  gmapElem: null,
  showMapCallback: null,
  securityKeypadModal: null,
  securityKeypadModalBack: false,
  submitModal: null,
  performSubmitTimer: null,
  toast: null,

  formData: null,
  formFlat: null,
  formAssoc: null,
  formSubheaders: null,
  storeData: null,
  formEvent: null,
  eventMap: null,
  formLinkedList: null,
  formCopyToEvent: null,
  formCopyFromEvent: null,
  formPaymentCalc: {},
  formCalcParse: [],
  formCalcReact: {},
  formCalcObject: {},
  formProcessList: null,
  formLabelHook: {},
});
