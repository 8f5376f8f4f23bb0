/*
 * Tests the recording field in a browser, by tapping its buttons on a form with that single field.
 * The recorder is replaced before each test by one that gives a small file at once, and tests swap
 * in failures, silence or the real recorder as they need. Results are read from three places: the
 * stored answer, the text of the first dialog and the field itself. Since taps start work that
 * nobody awaits, the expectations poll.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { exists } from '../../../api/file-tree/data-files';
import { find } from '../../../page-kit';
import { NothingRecordedError, soundRecorder } from '../../../platform/sound-recorder';
import { freshDevice } from '../../../testing/device';
import { answersTo, element, section, showForm } from '../../../testing/open-form';
import { openForm } from '../../open-form';
import type { FormElement } from '../../types';

freshDevice();

/**
 * The form's store folder, in which the first test looks for the copied file.
 */
const FOLDER = '1700000000123';
let field: FormElement;

/**
 * Shows the form with the given value as the answer at repeat index 0.
 */
async function open(value: unknown): Promise<void> {
  field = element('formRecord', { question: 'Note' });
  await showForm([section([field])], answersTo(field, { 0: value }));
  Object.assign(openForm, { storeID: FOLDER, formGUID: crypto.randomUUID() });
}

beforeEach(() => {
  vi.spyOn(soundRecorder, 'record').mockResolvedValue(new File(['x'], 'Note.M4A'));
});
afterEach(() => {
  vi.restoreAllMocks();
  // A dialog left open would be the first one that the next test reads.
  for (const dialog of document.querySelectorAll('dialog')) dialog.close();
});

const stored = (): unknown => openForm.getValue(field.id, 0);
const tap = (at: string): void => find(document, `.${at}`).click();
const dialogText = (): string | null | undefined => document.querySelector('dialog')?.textContent;
const answerYes = async (): Promise<void> => {
  // Waits for this very question, since the click takes the first button of whatever dialog is
  // there, here "Yes".
  await expect.poll(dialogText).toContain('overwrite this recording?');
  find(document, 'dialog button').click();
};

test('a recording takes the place of the one before, once the worker has agreed', async () => {
  // The server writes an empty record as a list.
  await open([]);
  tap('record-begin');
  // Unix time in seconds, the field's id and the repeat index, then the clip's ending in small
  // letters.
  const name = new RegExp(`^\\d{10}\\.${field.id}\\.0\\.m4a$`);
  await expect.poll(stored).toEqual({ file: expect.stringMatching(name) });
  const { file } = stored() as { file: string };
  expect(await exists(FOLDER, file)).toBeDefined();

  // A name without an ending, so that the second answer can be told from the first.
  vi.mocked(soundRecorder.record).mockResolvedValue(new File(['y'], 'blob'));
  tap('record-begin');
  await answerYes();
  // Ends in the repeat index: the first name, with its "m4a", can't match, so the poll waits for
  // the replacement.
  await expect.poll(stored).toEqual({ file: expect.stringMatching(/^[\d.]+\d$/) });
});

test('a failure keeps the recording and says so; a cancelled one says nothing', async () => {
  await open({ file: 'old.m4a' });
  vi.mocked(soundRecorder.record).mockRejectedValue(new NothingRecordedError());
  tap('record-begin');
  await answerYes();
  // Without this, the missing dialog below could just mean that the recorder hadn't been asked
  // yet.
  await expect.poll(() => vi.mocked(soundRecorder.record).mock.calls.length).toBe(1);
  await expect.poll(dialogText).toBeUndefined();

  vi.mocked(soundRecorder.record).mockRejectedValue(new Error('No microphone.'));
  tap('record-begin');
  await answerYes();
  await expect.poll(dialogText).toContain('No microphone. The earlier recording is kept.');
  expect(stored()).toEqual({ file: 'old.m4a' });
});

test('a microphone that is ready once people have left the form records nothing', async () => {
  // The real recorder is needed here, as it is the one to ask for the microphone.
  vi.mocked(soundRecorder.record).mockRestore();
  const { stream } = new AudioContext().createMediaStreamDestination();
  const { promise: microphone, resolve: getReady } = Promise.withResolvers<MediaStream>();
  const asked = vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockReturnValue(microphone);
  await open({});
  tap('record-begin');
  await expect.poll(() => asked.mock.calls.length).toBe(1);
  // The form is left while the microphone is still being waited for.
  openForm.clear();
  getReady(stream);
  // An ended track shows that the recorder has let go of a microphone it got too late.
  await expect.poll(() => stream.getTracks()[0]?.readyState).toBe('ended');
  expect(dialogText()).toBeUndefined();
});

/** Half a second of silence. */
function silence(): File {
  // One byte for each sample, so half a second at 8000 samples a second takes 4000 bytes after the
  // 44 of the WAV header.
  const rate = 8000;
  const size = rate / 2;
  const head = new DataView(new ArrayBuffer(44));
  const words = { 0: 'RIFF', 8: 'WAVE', 12: 'fmt ', 36: 'data' };
  for (const [place, word] of Object.entries(words)) {
    [...word].forEach((letter, index) => {
      head.setUint8(Number(place) + index, letter.charCodeAt(0));
    });
  }
  // Little-endian, two of these hold a pair of 16-bit numbers: 0x10001 is format 1 (PCM) with 1
  // channel, 0x80001 is 1 byte a frame with 8 bits a sample. The size at 4 is 36 + 4000 = 4036,
  // the file without its first 8 bytes.
  const numbers = { 4: 36 + size, 16: 16, 20: 0x10001, 24: rate, 28: rate, 32: 0x80001, 40: size };
  for (const [place, number] of Object.entries(numbers)) {
    head.setUint32(Number(place), number, true);
  }
  // Samples of 8 bits are unsigned, so silence is 128 and not 0.
  return new File([head, new Uint8Array(size).fill(128)], 'note.wav', { type: 'audio/wav' });
}

test('the field shows that there is a recording, and that it plays', async () => {
  vi.mocked(soundRecorder.record).mockResolvedValue(silence());
  await open({});
  const shown = (): unknown[] => [
    find(document, '.formRecord-state').textContent,
    find(document, '.record-play').textContent,
    document.querySelector('.formRecord-progress')?.checkVisibility(),
  ];
  expect(shown()).toEqual(['No Recording', 'Listen', false]);
  tap('record-begin');
  await expect.poll(shown).toEqual(['Recorded', 'Listen', false]);
  for (const _time of [1, 2]) {
    // A user's click rather than a scripted one, as browsers may refuse sound without a gesture.
    await userEvent.click(find(document, '.record-play'));
    // The clip lasts only 500 ms, so the poll looks often enough to catch it playing.
    await expect.poll(shown, { interval: 10 }).toEqual(['Playing', 'Stop', true]);
    await expect.poll(shown).toEqual(['Recorded', 'Listen', false]);
  }
});

test('"Listen" plays and stops by turns, and ends with the form', async () => {
  vi.mocked(soundRecorder.record).mockResolvedValue(silence());
  // Playback never really starts, so it can't end by itself between the taps; calls of pause are
  // counted but still go through.
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  const pause = vi.spyOn(HTMLMediaElement.prototype, 'pause');
  await open({});
  tap('record-play');
  await expect.poll(dialogText).toContain('You need to record a file first.');

  tap('record-begin');
  await expect.poll(stored).not.toEqual({});
  for (const times of [1, 2]) {
    tap('record-play');
    await expect.poll(() => play.mock.calls.length).toBe(times);
    expect(openForm.mediaObject?.src).toMatch(/^blob:/);
    // Only the first round stops by a tap. The second leaves its player on, so the count of pauses
    // stays at 1 until the form is cleared.
    if (times === 1) tap('record-play');
    await expect.poll(() => pause.mock.calls.length).toBe(1);
  }
  openForm.clear();
  expect([pause.mock.calls.length, openForm.mediaObject]).toEqual([2, null]);
});

test('one tap plays a recording again that a call has interrupted', async () => {
  vi.mocked(soundRecorder.record).mockResolvedValue(silence());
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  await open({});
  tap('record-begin');
  await expect.poll(stored).not.toEqual({});
  tap('record-play');
  await expect.poll(() => play.mock.calls.length).toBe(1);
  // Stands for the call: the browser pauses the player without a tap, and the field must give it
  // up, or the next tap would only stop it.
  openForm.mediaObject?.dispatchEvent(new Event('pause'));
  tap('record-play');
  await expect.poll(() => play.mock.calls.length).toBe(2);
});

test('each tap on "Listen" tells that a recording can’t be played', async () => {
  await open({});
  tap('record-begin');
  await expect.poll(stored).not.toEqual({});
  // The recording is the letter "x", which no browser can decode: code 4 is a source that isn't
  // supported. The second round shows that the failed player was given up.
  for (const _time of [1, 2]) {
    tap('record-play');
    await expect.poll(dialogText).toContain('code: 4');
    find(document, 'dialog button').click();
    await expect.poll(dialogText).toBeUndefined();
  }
});
