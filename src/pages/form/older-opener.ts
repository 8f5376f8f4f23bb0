/*
 * Opens a form from what the caller hands over. `open` first fills the shared state through
 * `howOpened` and `beginOpening`, because `load` and `addRow` take the form's id from `openForm`,
 * not from an argument. Then the definition and the answers are read, a new form gets its row, and
 * only after that is the page shown. A set `loadID` marks a form that has its row already.
 */
import { saved } from '../../api/db/form/saved';
import { bringForm } from '../../api/form/resources';
import { steadyTime } from '../../core/steady-clock';
import { unixTime } from '../../core/unix-time';
import { type Id, isSetId, type Switch } from '../../core/values';
import '../../form';
import { openForm } from '../../form/open-form';
import type { AnswerData } from '../../form/types';
import { waitFor } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { beginOpening, type Details } from './begin-opening';
import { howOpened } from './how-opened';
import { recoverAnswers, UNREADABLE } from './recovery';
import { showFormPage } from './show-page';

const NOT_DOWNLOADED = 'Unable to download form, please ensure you are connected to the internet.';
const BROKEN = 'Error loading form - please ask the Administrator to save/deploy this form again.';

interface FormRecord extends Details {
  kiosk?: Switch;
}

/**
 * Opens a form whose details the caller knows: the copy of a submitted one, or a locked one that
 * begins anew. All others go through the loader.
 */
export async function open(
  formID: Id,
  timestamp: Id,
  jobID: Id = 0,
  loadID: Id = 0,
  formVersion: Id = 0,
  formData: FormRecord = {},
  renderData: AnswerData = {},
  editingToken = '',
): Promise<void> {
  // Later entries win: `formData` replaces the defaults, even where it holds an explicit
  // `undefined`. The template data is cloned so that changes to it don't reach the caller's
  // object.
  const details: FormRecord = {
    version: 0,
    title: '',
    description: '',
    location: '',
    latitude: '',
    longitude: '',
    dateCreated: unixTime(),
    timeCreated: unixTime(),
    kiosk: false,
    ...formData,
    templateData: structuredClone(formData.templateData ?? {}),
  };
  const isSaved = isSetId(loadID);
  Object.assign(howOpened, {
    startTime: steadyTime(),
    inPopup: false,
    submittedMode: false,
    submittedModeCompliance: false,
  });
  beginOpening(formID, {
    jobID,
    editingToken,
    details,
    formSaveID: loadID,
    storeID: timestamp,
    kioskMode: details.kiosk ?? false,
    hasStoredAnswers: isSaved,
  });
  try {
    if (isSaved) {
      // Not awaited, and a failure is dropped: the form opens whether or not its new start time is
      // stored.
      saved.update.promise(loadID, { startTime: unixTime() }).catch(() => {});
      await load(await recoverAnswers(timestamp).catch(() => Promise.reject(UNREADABLE)), BROKEN);
    } else {
      await load(renderData, NOT_DOWNLOADED);
    }
  } catch (failure) {
    openForm.clear();
    await dialogs.alert(String(failure), 'Error');
    return;
  }
  // The row comes after the load, so a form that can't be read leaves none behind. On false,
  // `addRow` has reported the failure itself.
  if (!isSaved && !(await addRow(formVersion, details))) return;
  showFormPage();
}

/** Reads the definition, which may have to come from the server first. */
async function load(answers: AnswerData, failure: string): Promise<void> {
  if (await isRead(answers)) return;
  await waitFor(bringForm({ id: openForm.formID }), 'Downloading Form').catch(() =>
    Promise.reject(failure),
  );
  // One download earns one second reading. If that fails too, the caller's text is the reason
  // given.
  if (!(await isRead(answers))) return Promise.reject(failure);
}

const isRead = (answers: AnswerData): Promise<boolean> =>
  openForm.loadPromise(answers).then(
    () => true,
    () => false,
  );

/** The new form's place in the list of saved ones. */
async function addRow(version: Id, { title, description }: FormRecord): Promise<boolean> {
  const { formID, jobID } = openForm;
  try {
    const row = await saved.begin({ formID, version, jobID, title, description });
    // The row's own timestamp takes the place of the `storeID` that the caller gave.
    Object.assign(openForm, { storeID: row.timestamp, formSaveID: row.insertID, firstRun: true });
    return true;
  } catch (error) {
    openForm.clear();
    openForm.fail(error);
    return false;
  }
}
