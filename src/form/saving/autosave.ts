import { type AUTOSAVES, lockStoreFolder } from '../../api/file-tree/store-folder';
import { inFormPage } from '../../api/form/in-form-page';
import { ResumeChain } from '../../core/life-cycle-chains';
import { isOn } from '../../core/values';
import { myNS } from '../../namespace';
import { flushPending } from '../effects';
import { openForm } from '../open-form';
import { keepCopy, writeAutosave } from './answers-file';
import { textToKeep } from './answers-text';
import { tellWorker } from './tell-worker';

const PAUSE = 15_000;

/** The copy of the answers that is written between two saves, while a form is on show. */
export const dump = {
  timer: null as ReturnType<typeof setTimeout> | null,
  /** Two files take turns. */
  alternate: false,

  initiate(): void {
    if (!inFormPage()) return;
    dump.clear();
    dump.timer = setTimeout(() => dump.exec(), PAUSE);
  },

  exec(): void {
    if (inFormPage()) dump.force();
  },

  /** Also when a page of the form's own, such as a sketch, has taken its place. */
  force(): void {
    void autosave();
  },

  clear(): void {
    clearTimeout(dump.timer ?? undefined);
    dump.timer = null;
  },
};

/** The file whose turn it is. */
export const autosaveName = (): (typeof AUTOSAVES)[number] =>
  dump.alternate ? 'dump.json' : 'dump2.json';

async function autosave(): Promise<void> {
  if (openForm.readOnly) return;
  const { storeID, signal } = openForm;
  flushPending();
  const text = textToKeep();
  if (text === undefined) return;
  dump.alternate = !dump.alternate;
  const name = autosaveName();
  try {
    await lockStoreFolder(storeID, async () => {
      await writeAutosave(storeID, name, text);
      await keepCopy(storeID, name);
    });
    if (!signal.aborted && isOn(myNS.settings.showBackedup)) tellWorker('Backed up...');
  } catch (error) {
    console.error(error); // the next save tells the worker if it can't write either
  }
  if (!signal.aborted) dump.initiate();
}

/** Phones end apps that people have left for a call or the camera. */
ResumeChain.form_answers = (state): void => {
  if (state === 'pause' && openForm.inForm) dump.exec();
};
