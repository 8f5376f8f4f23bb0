import { type Id, isSetId, sameId } from '../../core/values';
import { myNS } from '../../namespace';
import { waitFor } from '../../page-kit';
import { DeviceFullError } from '../../platform/device-full';
import { currentSession, type Session } from '../../records/session';
import { callBack } from '../base/callbacks';
import { tellFullDevice } from '../base/full-device';
import { log_error } from '../base/log-error';
import { getList } from '../db/form/catalogue';
import { type CompanyDocument, documentWith } from '../db/resources/document';
import { resources } from '../db/resources/resources';
import { form } from '../form';
import type { FormRequest } from '../form/resources';
import { job } from '../job';
import { syncCommands } from '../network/catalogue/sync';
import { hasStepsLeft } from '../network/steps-left';
import { resource } from '../resource';
import { Poller } from './poller';

interface DownloadItem {
  /** "formID_7", "job_41_7" or "resource_4001". */
  id: string;
  title: string;
  jobID?: Id;
  func: () => Promise<unknown>;
  /** Tells whoever waits for it that it won't run. */
  drop?: () => void;
  /** The run that somebody couldn't wait for. Until it ends, no batch takes the item. */
  forced?: Promise<unknown>;
}

/**
 * What comes onto the device while the worker does something else: forms, the answers that a job's
 * forms begin with, and documents. Five at a time; nobody tries again what has failed.
 * A sign-in begins with an empty queue and what that worker's device lacks.
 */
export class DownloadQueue {
  /** By id, in the order in which they came: a first synchronisation brings thousands. */
  private readonly waiting = new Map<string, DownloadItem>();
  private readonly poller = new Poller(5, (size) => this.takeBatch(size));
  /** To which all that waits belongs. */
  private session?: Session;
  /** The queue has asked what is missing; it asks again after a time off line. */
  private isCaughtUp = false;

  /** Without icons, the server is asked for them before the form joins the queue. */
  async form(formID: Id, icons: FormRequest['icons'], title: string): Promise<void> {
    const id = `formID_${formID}`;
    if (this.find(id)) return;
    const session = currentSession();
    const known = icons ?? (await iconsOf(formID));
    if (session.signal.aborted) return;
    // The screen that opens the form tries again by itself.
    const func = (): Promise<boolean> =>
      reported(id, form.download.promise({ id: formID, icons: known, reconfirm: false })).then(
        () => true,
        () => false,
      );
    this.add({ id, title, func });
  }

  /** Settles with the download. What is waiting already is refused as "In queue.". */
  job(jobID: Id, formID: Id, title: string): Promise<void> {
    const id = `job_${jobID}_${formID}`;
    if (this.find(id)) return Promise.reject('In queue.');
    return new Promise((resolve, reject) => {
      const func = (): Promise<void> => {
        const run = reported(id, job.downloadPromise(jobID, formID));
        run.then(resolve, reject);
        return run;
      };
      this.add({ id, jobID, title, func, drop: () => reject('Signed out.') });
    });
  }

  resource(documentID: Id, title: string, done?: (document: CompanyDocument) => void): void {
    const id = `resource_${documentID}`;
    const func = (): Promise<CompanyDocument> => {
      const run = reported(id, downloadDocument(documentID));
      void callBack(run, done, () => {});
      return run;
    };
    this.add({ id, title, func });
  }

  /**
   * Runs a waiting item at once and gives its result. One that fails, or that people don't want to wait
   * for, gives false and stays in the queue; an id that isn't waiting gives nothing.
   */
  async forceDownloadFromQueue(id: string, showPreloader = true): Promise<unknown> {
    const item = this.find(id);
    if (!item) return undefined;
    const forced = this.force(item);
    return showPreloader ? waitFor(forced, 'Download...').catch(() => false) : forced;
  }

  private async force(item: DownloadItem): Promise<unknown> {
    try {
      item.forced ??= item.func();
      const result = await item.forced;
      if (this.find(item.id) === item) this.waiting.delete(item.id);
      return result;
    } catch {
      item.forced = undefined;
      return false;
    }
  }

  isFormInQueue(formID: Id): DownloadItem | false {
    return this.find(`formID_${formID}`) ?? false;
  }

  isJobInQueue(jobID: Id): boolean {
    return [...this.waiting.values()].some((item) => sameId(item.jobID, jobID));
  }

  isJobFormInQueue(jobID: Id, formID: Id): DownloadItem | false {
    return this.find(`job_${jobID}_${formID}`) ?? false;
  }

  setConcurrent(count: number): void {
    this.poller.concurrent = count;
  }

  /** Begins to serve the queue. */
  start(): void {
    void this.poller.serve();
  }

  /**
   * The queue ends with the page, and the server sends only what changes: here the forms and
   * documents join that earlier downloads didn't bring. Jobs have a round of their own.
   */
  private async catchUp(): Promise<void> {
    const session = currentSession();
    for (const { id, name } of await resources.missing()) this.resource(id, name);
    const forms = Object.values(await getList.promise());
    for (const { id, title, downloaded } of forms) {
      if (session.signal.aborted) return;
      if (Number(downloaded) === 0) await this.form(id, undefined, title);
    }
  }

  private leaveFormerSession(): void {
    if (this.session?.signal.aborted === false) return;
    this.session = currentSession();
    this.isCaughtUp = false;
    for (const { drop } of this.waiting.values()) drop?.();
    this.waiting.clear();
  }

  private find(id: string): DownloadItem | undefined {
    this.leaveFormerSession();
    return this.waiting.get(id);
  }

  private add(item: DownloadItem): void {
    if (!this.find(item.id)) this.waiting.set(item.id, item);
  }

  private takeBatch(size: number): (() => Promise<unknown>)[] {
    this.leaveFormerSession();
    if (size === 0) this.isCaughtUp = false;
    // The server's addresses name the company of whoever is signed in.
    if (size === 0 || !isSetId(myNS.session.userID) || hasStepsLeft()) return [];
    if (!this.isCaughtUp) {
      this.isCaughtUp = true;
      this.catchUp().catch(log_error);
      // Nothing else begins in this round: what is missing now isn't on its way.
      return [];
    }
    const batch = [...this.waiting.values()].filter(({ forced }) => !forced).slice(0, size);
    for (const { id } of batch) this.waiting.delete(id);
    return batch.map(({ func }) => func);
  }
}

/** A form whose icons can't be had is downloaded without them. */
const iconsOf = (formID: Id): Promise<FormRequest['icons']> =>
  syncCommands.getFormIcons.promise(formID).catch(() => undefined);

/** Nobody may be waiting for a download: its failure goes to the log, and a full device is told of once. */
async function reported<Result>(download: string, run: Promise<Result>): Promise<Result> {
  const session = currentSession();
  try {
    return await run;
  } catch (failure) {
    if (!session.signal.aborted) log_error({ download, failure });
    if (failure instanceof DeviceFullError) void tellFullDevice(session.signal);
    throw failure;
  }
}

async function downloadDocument(documentID: Id): Promise<CompanyDocument> {
  const session = currentSession();
  const document = await documentWith('id', documentID);
  // The file would go into the folder of whoever has signed in since.
  session.signal.throwIfAborted();
  if (!document) throw new Error('This document no longer exists.');
  await resource.download(document);
  await resources.fileArrived.promise(document);
  window.dispatchEvent(new Event('resources.changed'));
  return { ...document, downloaded: 1 };
}

/** The download queue, as `quillaven.downloader`. */
export const downloader = new DownloadQueue();
