/** Begins a new form with the answers of one that has been handed in. */

import { log_error } from '../../../api/base/log-error';
import { saved } from '../../../api/db/form/saved';
import { tellNoDownload } from '../../../api/file/open-online';
import { paths } from '../../../api/file-tree/paths';
import { failureText } from '../../../api/network/catalogue/notices';
import { loadSubmittedForm } from '../../../api/network/catalogue/submitted-form';
import { downloadMultiple } from '../../../api/network/download';
import { unixTime } from '../../../core/unix-time';
import type { Id } from '../../../core/values';
import { fieldTypeOf } from '../../../form/fields/field-type';
import { openForm } from '../../../form/open-form';
import type { AnswerData } from '../../../form/types';
import { pageObject, preloader } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { currentSession } from '../../../records/session';
import { closeDialogPopup, showDialogPopup } from '../../../shell/popups/dialog-popup';

/** What the list of saved forms has to know of the new one. */
export interface Clone {
  id: Id;
  formID: Id;
  title: string;
  timestamp: Id;
  dateCreated: number;
  description: '';
  latitude: '';
  longitude: '';
}

/** Kinds of media, as the server adds them up. */
const PHOTOS = 1;
const DRAWINGS = 2;

const DOWNLOADS = 8;

/** Asks what goes along. `open` gets the new form once it is whole. */
export function askAndClone(sourceID: Id, open: (clone: Clone) => void): void {
  showDialogPopup(
    {
      title: 'Clone Form Options',
      sendText: 'Clone Form',
      elements: [
        {
          type: 'label',
          text: 'Unless checked below the following will not be cloned to new form.',
        },
        { type: 'checkbox', name: 'copyPhotos', title: 'Copy Photos' },
        { type: 'checkbox', name: 'copyCanvas', title: 'Copy Drawing Image', checked: true },
      ],
    },
    ({ copyPhotos, copyCanvas }) => {
      closeDialogPopup();
      const media = (copyPhotos ? PHOTOS : 0) | (copyCanvas ? DRAWINGS : 0);
      cloneForm(sourceID, media).then(open, log_error);
    },
    null,
    'clone_box',
  );
}

/** Rejects when people have been told why there is no new form, or not all of it. */
async function cloneForm(sourceID: Id, media: number): Promise<Clone> {
  const session = currentSession();
  const source = await loadSubmittedForm
    .for(session, sourceID, { resources: media, inClone: 1, title: 'Cloning' })
    .catch(told((failure) => void dialogs.alert(failureText(failure))));
  const { formID, version, title } = source.data;
  const { url = '', files = [] } = source.resources ?? {};

  const { promise: stopped, reject: stop } = Promise.withResolvers<never>();
  const tell = (title: string): (() => void) =>
    preloader.showWithWayOut(title, { take: () => stop() });
  let endPreloader = tell('Downloading...');
  let isOver = false;
  const onUpdate = (done: number, total: number): void => {
    // Files that are under way when another fails still come.
    if (isOver) return;
    const endBefore = endPreloader;
    endPreloader = tell(`Downloading resource ${done} out of ${total}`);
    endBefore();
  };
  try {
    // The form engine comes with it.
    await pageObject('formPage');
    const answers = source.storeData as AnswerData;
    getReady(answers, sourceID, media);
    const { insertID: id, timestamp } = await saved.begin
      .for(session, { formID, version, jobID: 0, title })
      .catch(told(openForm.fail));
    await openForm.writeDataJSON(timestamp, answers, true);
    const folder = paths.dir.formID(timestamp);
    const options = { onUpdate, concurrency: DOWNLOADS };
    // The new form is in the list of saved ones all the same.
    const downloads = downloadMultiple(url, files, folder, options);
    await Promise.race([downloads, stopped]).catch(told(tellNoDownload));
    const unknown = { description: '', latitude: '', longitude: '' } as const;
    return { id, formID, title, timestamp, dateCreated: unixTime(), ...unknown };
  } finally {
    isOver = true;
    endPreloader();
  }
}

function getReady(answers: AnswerData, sourceID: Id, media: number): void {
  const withPhotos = Boolean(media & PHOTOS);
  const withDrawings = Boolean(media & DRAWINGS);
  for (const answer of Object.values(answers).flatMap((instances) => Object.values(instances))) {
    fieldTypeOf(answer?.type)?.copied?.(answer, { sourceID, withPhotos, withDrawings });
  }
}

const told =
  (tell: (failure: unknown) => void) =>
  (failure: unknown): Promise<never> => {
    tell(failure);
    return Promise.reject(failure);
  };
