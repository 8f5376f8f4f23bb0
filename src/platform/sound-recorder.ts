import { openCaptureDevice } from './capture-device';
import { openDialog } from './dialogs';

/** What people record on one device is played on any other, so the most common kind comes first. */
const KINDS = [
  ['audio/mp4;codecs=mp4a.40.2', 'm4a'],
  ['audio/webm;codecs=opus', 'webm'],
] as const;

/** The person has ended the recording without a clip. */
export class NothingRecordedError extends Error {
  override name = 'NothingRecordedError';
}

/** The phone's own sound recorder. A test puts its own function in place. */
export const soundRecorder = {
  /**
   * Records one clip, until the person ends it. Rejects with words for them. A microphone may take so
   * long that nobody is there any more: `wanted` ends with the need for the clip.
   */
  async record(wanted?: AbortSignal): Promise<File> {
    const microphone = await openCaptureDevice('microphone', { audio: true });
    try {
      if (wanted?.aborted) throw new NothingRecordedError('Nobody waits for it any more.');
      return await recordFrom(microphone);
    } finally {
      for (const track of microphone.getTracks()) track.stop();
    }
  },
};

async function recordFrom(microphone: MediaStream): Promise<File> {
  const [mimeType, extension] =
    KINDS.find(([kind]) => MediaRecorder.isTypeSupported(kind)) ?? KINDS[1];
  const recorder = new MediaRecorder(microphone, { mimeType });
  const pieces: Blob[] = [];
  recorder.addEventListener('dataavailable', ({ data }) => pieces.push(data));
  // It also ends by itself, when somebody calls or the microphone is unplugged.
  const ended = new Promise((resolve) => recorder.addEventListener('stop', resolve));
  recorder.start();

  const begun = performance.now();
  const dialog = openDialog(timeSince(begun), 'Recording', ['Cancel', 'Done']);
  const clock = setInterval(() => dialog.say(timeSince(begun)), 200);
  const awake = await navigator.wakeLock?.request('screen').catch(() => undefined);
  void ended.then(dialog.close);
  const isCancelled = (await dialog.answer) === 1;
  clearInterval(clock);
  void awake?.release();
  if (recorder.state !== 'inactive') recorder.stop();
  await ended;

  const clip = new File(pieces, `recording.${extension}`, { type: recorder.mimeType });
  if (isCancelled || clip.size === 0) throw new NothingRecordedError('Nothing was recorded.');
  return clip;
}

function timeSince(begun: number): string {
  const seconds = Math.floor((performance.now() - begun) / 1000);
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}
