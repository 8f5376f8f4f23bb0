/*
 * Records a generated tone through the real recorder and dialog, with only `getUserMedia`
 * replaced. Each way of ending must give a playable clip, stop the microphone and take the dialog
 * away. Cancelling and a refused microphone must reject instead, with errors that a caller can
 * tell apart.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { NothingRecordedError, soundRecorder } from './sound-recorder';

afterEach(() => vi.restoreAllMocks());

/** A microphone that hears a steady tone. Browsers make no sound before somebody has touched the page. */
async function microphone(): Promise<MediaStream> {
  await userEvent.click(document.body);
  const sound = new AudioContext();
  const tone = sound.createOscillator();
  const hearing = sound.createMediaStreamDestination();
  tone.connect(hearing);
  tone.start();
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockResolvedValue(hearing.stream);
  return hearing.stream;
}

const dialog = (): HTMLElement | null => document.querySelector('dialog');
/**
 * Places count from 0 in the order that `recordFrom` names the buttons: 0 is Cancel, 1 is Done.
 */
const press = (place: number): void => dialog()?.querySelectorAll('button')[place]?.click();

test.each([
  ['a tap of "Done"', () => press(1)],
  ['a back press', () => void document.dispatchEvent(new Event('backbutton'))],
  ['the microphone itself', (stream: MediaStream) => stream.getTracks()[0]?.stop()],
])('a recording ends with %s and can be played', async (_case, end) => {
  const stream = await microphone();
  const recording = soundRecorder.record();
  // Waits until the clock shows a full second, so that there is sound to play.
  await expect.poll(() => dialog()?.textContent).toContain('0:01');
  end(stream);
  const clip = await recording;
  // The extension depends on which kind the browser can record.
  expect(clip.name).toMatch(/^recording\.(m4a|webm)$/);
  const player = new Audio(URL.createObjectURL(clip));
  await new Promise((ready) => player.addEventListener('canplaythrough', ready, { once: true }));
  // `record` stops the tracks in its `finally`, whichever way the recording ended.
  expect(stream.getTracks()[0]?.readyState).toBe('ended');
  await expect.poll(dialog).toBeNull();
});

test('without a clip there are words, or the news that nothing was recorded', async () => {
  await microphone();
  const cancelled = soundRecorder.record();
  await expect.poll(dialog).not.toBeNull();
  press(0);
  await expect(cancelled).rejects.toBeInstanceOf(NothingRecordedError);

  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockRejectedValue(
    new DOMException('', 'NotAllowedError'),
  );
  await expect(soundRecorder.record()).rejects.toThrow('may not use the microphone');
});
