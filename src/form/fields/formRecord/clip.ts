/** A recording is made with the phone's recorder and lies in the form's folder. */
import { copyFileToForm } from '../../../api/file/form-media';
import { currentOpening } from '../../../api/formsync/opening';
import { NO_CONNECTION } from '../../../api/network/errors';
import { unixTime } from '../../../core/unix-time';
import { isOn } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { dialogs } from '../../../platform/dialogs';
import { pageAddress } from '../../../platform/files/page-address';
import type { FilePath } from '../../../platform/files/path';
import { NothingRecordedError, soundRecorder } from '../../../platform/sound-recorder';
import { answerOf, findMedium, tellNewMedium, tellNotKept, untilKept } from '../../media';
import { openForm } from '../../open-form';
import { sameAnswer } from '../../opening';
import { recordingOf, showState } from './state';

/**
 * Asks before it overwrites, records, then waits until the clip is kept. The opening is taken
 * before the first wait, so a clip that is ready late still belongs to the form in which the tap
 * was made.
 */
export async function record(node: HTMLElement): Promise<void> {
  // While the microphone is busy, further taps on the same node do nothing.
  if (node.ariaBusy) return;
  const opening = currentOpening();
  const earlier = recordingOf(openForm.getElement(node));
  const question = 'Are you sure you wish to overwrite this recording?';
  // The dialog answers with the place of the button, counted from 1, so anything but "Yes" leaves
  // the recording as it was.
  if (earlier && (await dialogs.confirm(question, 'Overwrite?', 'Yes,No')) !== 1) return;
  // Microphones without a cable take a while to answer.
  node.ariaBusy = 'true';
  try {
    const clip = await soundRecorder.record(opening.signal);
    await untilKept(addFile(node, clip, opening));
  } catch (error) {
    // Ending without a clip is no failure to tell; the busy mark still goes, in the finally block.
    if (error instanceof NothingRecordedError) return;
    const { message } = error as Error;
    void dialogs.alert(earlier ? `${message} The earlier recording is kept.` : message, 'Error');
  } finally {
    node.ariaBusy = null;
  }
}

/** Keeps a clip as the answer of the field around a node. The file of an earlier one stays. */
export async function addFile(
  node: Element,
  clip: File | FilePath,
  opening = currentOpening(),
): Promise<void> {
  const instance = openForm.getElement(node);
  const name = [unixTime(), instance.id, instance.repeatedCount].join('.');
  try {
    const file = await copyFileToForm(clip, name, opening.storeID);
    // People may have left the form during the copying; then no answer is changed.
    const answer = !opening.signal.aborted && answerOf(instance);
    if (!answer) return;
    // The name comes from the copied file, as copying may add an ending: a clip "Note.M4A" gives a
    // name that ends in ".m4a".
    Object.assign(answer.value, { file: file.name });
    showState(instance);
    tellNewMedium();
  } catch (error) {
    tellNotKept(error, 'Unable to add audio. Please try again.');
  }
}

/** Plays the recording, or ends what is being played. */
export async function play(node: HTMLElement): Promise<void> {
  const instance = openForm.getElement(node);
  const file = recordingOf(instance);
  if (!file) {
    void dialogs.alert('You need to record a file first.', 'Error');
    return;
  }
  // The form has one player for all its fields, so a tap on any of them stops what plays and
  // starts nothing.
  if (openForm.mediaObject) {
    openForm.mediaObject.pause();
    openForm.mediaObject = null;
    return;
  }
  const player = new Audio();
  // Set before the search for the file, so that a second tap meanwhile finds this player and calls
  // it off; the comparison after the search notices that.
  openForm.mediaObject = player;
  const found = await findMedium(currentOpening(), file);
  if (openForm.mediaObject !== player) return;
  // A string is an address and needs the network, while a file plays offline too.
  if (typeof found === 'string' && isOn(quillavenState.offlineMode)) {
    openForm.mediaObject = null;
    void dialogs.alert(NO_CONNECTION, 'Error');
    return;
  }

  const isThere = sameAnswer(instance);
  for (const event of ['play', 'timeupdate', 'pause', 'ended', 'error']) {
    player.addEventListener(event, () => isThere() && showState(instance, player));
  }
  const ended = new AbortController();
  const end = (): void => {
    ended.abort();
    // The pause event comes after the tap that caused it, when another player may already have
    // taken the place.
    if (openForm.mediaObject === player) openForm.mediaObject = null;
  };
  // At the end of the recording too, and when somebody calls.
  player.addEventListener('pause', end);
  player.addEventListener('error', () => {
    end();
    const { code, message } = player.error as MediaError;
    void dialogs.alert(`code: ${code}\nmessage: ${message}\n`);
  });
  player.src = typeof found === 'string' ? found : pageAddress(found, ended.signal);
  // A failure is told by the event.
  await player.play().catch(() => {});
}
