import type { FormRules } from '../api/form/session';
import type { Id } from '../core/values';
import type { AnswerData, RepeatIndex } from './types';

/**
 * Called already, built later: `form.saveForm?.()`. What arrives leaves this file,
 * and its callers their question mark.
 */
export interface ComingMembers extends Partial<SavingMembers> {
  loadforSubmittedMode?(): void;
  /** Makes the rules engine from a form's rules file; fails when it can't. */
  rulesOf?(file: Record<string, unknown>): FormRules;
}

/** Keeps the answers of the open form on the device, and hands them in. */
export interface SavingMembers {
  /**
   * Saves at once. `done` is called when the answers are in the folder, never after a failure: the
   * worker has been told. With `leaving` it waits until the server has them too, or the worker
   * doesn't want to wait any longer; then it isn't called either, and the form stays open.
   */
  save(done?: (() => void) | null, toast?: boolean, push?: boolean, leaving?: boolean): void;
  /** Saves soon: a burst of calls saves once. */
  saveForm(): void;
  /** A save each minute while a form is on show. */
  startSaveFormTimer(): void;
  stopSaveFormTimer(): void;
  /** The copy that is written between two saves, each 15 seconds. */
  dump: { initiate(): void; exec(): void; clear(): void };
  /** Writes answers into any store folder; `force` does so though no form is on show. */
  writeDataJSON(storeID: Id, answers: AnswerData, force?: boolean): Promise<true>;
  /** Tells the server soon which media the folder holds. */
  writeMeta(): void;
  getSerializedFormData(): string;

  /** True when something follows: the question before a form is sent, or the way back to its job. */
  submit(): Promise<boolean | undefined>;
  /** The worker has confirmed it. Settles when the work has begun. */
  performSubmit(): Promise<void>;
  submitCancel(): void;
}

interface Instance {
  id: Id;
  repeatedCount: RepeatIndex;
}

export interface ComingObjects {
  formMultiple: {
    /** Applies what choosing an option does to other elements. */
    doEvent?(instance: Instance, node: HTMLElement | null, option: string): void;
    addOther?(
      target: HTMLElement | (Instance & { choiceType: string }),
      texts: unknown,
      dontSelect?: boolean,
    ): void;
  };
  formCRMLocation: { setData?(container: HTMLElement, location: object): void };
  formCanvas: { showCanvas?(container: HTMLElement): void };
  formPayment: { updateView?(container: HTMLElement): void };
  formGPS: { setCoordinates?(container: HTMLElement, coordinates: object): void };
}

/** Called with the node that was tapped. */
interface NodeAction {
  exec(node: HTMLElement): unknown;
}

export interface ComingEvents {
  formRow: { repeat?: NodeAction };
  formRepeatable: { next?: NodeAction; back?: NodeAction };
  formPhoto: { viewPhotos?: { inLoading: boolean } };
  formSignature: { onUpdate?: { exec(pad: unknown, canvas: HTMLCanvasElement): void } };
}
