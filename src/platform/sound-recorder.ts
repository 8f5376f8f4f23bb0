import { openDialog } from './dialogs';

/** What people record on one device is played on any other, so the most common kind comes first. */
const KINDS = [
  ['audio/mp4;codecs=mp4a.40.2', 'm4a'],
  ['audio/webm;codecs=opus', 'webm'],
] as const;

/** Its text is for the person at the device. */
export class SoundError extends Error {
  override name = 'SoundError';
  constructor(
    message: string,
    /** As phones number them. */
    readonly code = soundErrorCodes.failed,
  ) {
    super(message);
  }
}

export const soundErrorCodes = { failed: 0, nothingRecorded: 3 };

/** The phone's own sound recorder. A test puts its own function in place. */
export const soundRecorder = {
  /** Records one clip, until the person ends it. */
  async record(): Promise<File> {
    const microphone = await openMicrophone();
    try {
      return await recordFrom(microphone);
    } finally {
      for (const track of microphone.getTracks()) track.stop();
    }
  },
};

/** The browser asks for permission when it is first used. */
async function openMicrophone(): Promise<MediaStream> {
  try {
    return await navigator.mediaDevices.getUserMedia({ audio: true });
  } catch (error) {
    throw new SoundError(refusals[(error as Error).name] ?? 'The microphone can’t be used now.');
  }
}

const refusals: Record<string, string> = {
  NotAllowedError:
    'This app may not use the microphone. Allow it in the settings of your phone or browser, and try again.',
  NotFoundError: 'This device has no microphone.',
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

  const begun = Date.now();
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
  if (isCancelled || clip.size === 0) {
    throw new SoundError('Nothing was recorded.', soundErrorCodes.nothingRecorded);
  }
  return clip;
}

function timeSince(begun: number): string {
  const seconds = Math.floor((Date.now() - begun) / 1000);
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}
