/*
 * Asks for the phone's position and writes it into the given answer when the callback comes. The
 * answer is filled before the page is touched, so one whose container isn't drawn still gets its
 * position.
 */
import { geo } from '../../../api/network/geo';
import { getTemplate } from '../../../shell/templates';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import { sameOpening } from '../../opening';
import type { AnswerRecord } from '../../types';

/** Answers with where the phone is now. An answer that is gone by then stays away. */
export function capturePosition(answer: AnswerRecord): void {
  const { id, repeatedCount } = answer;
  const isSameForm = sameOpening();
  geo.getFullCoordinates(({ coords }) => {
    // The record is compared by identity: another one that has since taken the same id and count
    // isn't filled with this position.
    if (!isSameForm() || openForm.storeData[id]?.[repeatedCount] !== answer) return;
    const { latitude, longitude, altitude } = coords;
    const position = { latitude, longitude, altitude };
    answer.value = { ...(answer.value as object), ...position };

    const container = containerOf(id, repeatedCount);
    if (!container) return;
    const shown = container.querySelector('.coordinates-container');
    if (shown) shown.innerHTML = getTemplate('formObject_formGPS_value')(position);
    openForm.objects.formGPS.setCoordinates?.(container, position);
  });
}
