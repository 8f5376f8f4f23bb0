/** Where something is: as the phone finds it, or as somebody shows it on a map. */
import { errors } from '../../../api/network/errors';
import { geo } from '../../../api/network/geo';
import { isOn } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { map } from '../../../shell/maps';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import { answerAround, sameAnswer } from '../../opening';
import type { AnswerRecord } from '../../types';
import { showLooking } from '../looking';
import formObject_formGPS_value from './formObject_formGPS_value.hbs';

export interface Coordinates {
  latitude: number;
  longitude: number;
  /** Phones don't always know how high they are. */
  altitude: number | null;
}

type Position = AnswerRecord<Coordinates> & { value: Coordinates };

export function setCoordinates(node: Element, coordinates: Coordinates): void {
  const answer = answerAround<Coordinates>(node);
  if (answer) store(answer, coordinates);
}

function store(answer: Position, { latitude, longitude, altitude }: Coordinates): void {
  answer.value = { ...answer.value, latitude, longitude, altitude };
}

/**
 * Answers with where the phone is now, and tells whether it has. `button` shows that the phone is
 * looking.
 */
export async function findPosition(answer: AnswerRecord, button?: HTMLElement): Promise<boolean> {
  const place = laterPlace(answer as Position);
  const here = await look(button);
  return here !== undefined && place(here);
}

/** The worker hears why the phone can't tell. */
async function look(button?: HTMLElement): Promise<Coordinates | undefined> {
  const found = button && showLooking(button);
  try {
    const fix = await geo.getFullCoordinates.promise();
    return fix?.coords;
  } catch (reason) {
    errors.failMsg(reason);
    return undefined;
  } finally {
    found?.();
  }
}

/** When each answer's position was asked for. */
const asked = new WeakMap<AnswerRecord, number>();
let times = 0;

/**
 * Stores and shows a position that comes later. It stays away when the answer has gone by then, or has
 * one that was asked for after it: satellites are slower than people with a map.
 */
function laterPlace(answer: Position): (coordinates: Coordinates) => boolean {
  const { id, repeatedCount } = answer;
  const isThere = sameAnswer(answer);
  times += 1;
  const time = times;
  return (coordinates) => {
    if (!isThere() || time < (asked.get(answer) ?? 0)) return false;
    asked.set(answer, time);
    store(answer, coordinates);
    const shown = containerOf(id, repeatedCount)?.querySelector('.coordinates-container');
    if (shown) shown.innerHTML = formObject_formGPS_value(answer.value);
    return true;
  };
}

export function fetchCoordinates(button: HTMLElement): void {
  const answer = answerAround<Coordinates>(button);
  if (answer) void findPosition(answer, button);
}

export async function viewMap(button: HTMLElement): Promise<void> {
  const answer = answerAround<Coordinates>(button);
  if (!answer) return;
  const isThere = sameAnswer(answer);
  const { latitude, longitude } = answer.value;
  const isKnown = Number(latitude) !== 0 || Number(longitude) !== 0;
  // Off line there is no map, and nobody should wait for a position to hear that.
  if (isKnown || isOn(quillavenState.offlineMode)) {
    await pick(answer);
  } else if (openForm.recorded) {
    // Where somebody looks at it later is no answer.
    const here = await look(button);
    if (here && isThere()) await pick(answer, here);
  } else if (await findPosition(answer, button)) {
    await pick(answer);
  }
}

async function pick(
  answer: Position,
  { latitude, longitude }: Coordinates = answer.value,
): Promise<void> {
  const place = laterPlace(answer);
  // It rejects when people leave the map, or have been told why there is none.
  const picked = await map.open(latitude, longitude).catch(() => undefined);
  if (picked) place({ ...picked, altitude: 0 });
}
