/** What a field shows of its recording: whether there is one, and that it plays. */
import { find } from '../../../page-kit';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import type { Instance } from '../../types';

/** The name of the file in the form's folder. */
export function recordingOf({ id, repeatedCount }: Instance): string | undefined {
  const value = openForm.getValue(id, repeatedCount) as { file?: string } | undefined | false;
  return (value || undefined)?.file;
}

export const stateOf = (instance: Instance): string =>
  recordingOf(instance) ? 'Recorded' : 'No Recording';

/** @param player plays the field's recording, or has done so */
export function showState(instance: Instance, player?: HTMLMediaElement): void {
  const container = containerOf(instance.id, instance.repeatedCount);
  if (!container) return;
  const isPlaying = Boolean(player && !player.paused && !player.ended && !player.error);
  find(container, '.formRecord-state').textContent = isPlaying ? 'Playing' : stateOf(instance);
  find(container, '.record-play').textContent = isPlaying ? 'Stop' : 'Listen';
  const progress = find<HTMLProgressElement>(container, '.formRecord-progress');
  progress.hidden = !isPlaying;
  // Some recorders don't write down how long a clip is.
  if (player && Number.isFinite(player.duration)) {
    progress.max = player.duration;
    progress.value = player.currentTime;
  } else progress.removeAttribute('value');
}
