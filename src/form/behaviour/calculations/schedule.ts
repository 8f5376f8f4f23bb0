/** From a change to the calculations that it concerns, each done once when things have quietened down. */
import { log_form_error } from '../../../api/base/log-error';
import { calculate as resultOf } from '../../../core/expressions/arithmetic';
import type { Id } from '../../../core/values';
import { parentIndex } from '../../answers/answer-at';
import { follow, type Pending, schedule } from '../../effects';
import { openForm } from '../../open-form';
import type { FormElement, RepeatIndex } from '../../types';
import { keepResult } from './result';
import { calculationsWith, elementNamed, sumOf } from './sums';

const SHORTEST_WAIT = 50;
/** Each change makes the wait longer, so that many at once are worked off in many small steps. */
const MORE_WAIT = 5;
const LONGEST_WAIT = 500;
/** After a calculation: then the waits are short again. */
const COOLING_TIME = 500;

export const state = {
  /** What is pending, by the calculation's name and its index. */
  timeouts: {} as Record<string, Pending>,
  /** How many changes there have been since things were quiet. */
  coolOff: 0,
};

/** Does all sums again in which the element is named. */
export function handle(id: Id, repeatIndex: RepeatIndex | null): void {
  const element = openForm.formFlat[id];
  if (!element) throw new Error(`The form has no element ${id}`);
  for (const { name, at } of calculationsWith(element, repeatIndex)) {
    openForm.objects.formCalculate.update(name, at);
  }
}

/** Calculates, debounced by the calculation's name and its index. */
export function update(name: string, repeatIndex: RepeatIndex): void {
  try {
    const element = elementNamed(name);
    const index = instanceFor(element, repeatIndex);
    if (index === undefined) return;
    openForm.checkIfObjectIsValid(element.id, index);

    const { timeouts } = state;
    const key = `${name}_${index}`;
    timeouts[key]?.cancel();
    state.coolOff += 1;
    const wait = Math.min(SHORTEST_WAIT + MORE_WAIT * state.coolOff, LONGEST_WAIT);
    timeouts[key] = schedule(wait, () => {
      delete timeouts[key];
      coolDown();
      // Its row may have been deleted since.
      if (!openForm.storeData[element.id]?.[index]) return;
      follow(`calculation ${key}`, () => openForm.objects.formCalculate.calculate(name, index));
    });
  } catch (error) {
    log_form_error(error);
  }
}

let cooling: ReturnType<typeof setTimeout> | undefined;

function coolDown(): void {
  clearTimeout(cooling);
  cooling = setTimeout(() => {
    state.coolOff = 0;
  }, COOLING_TIME);
}

/** The instance of a calculation that follows a change at that index. */
function instanceFor(element: FormElement, repeatIndex: RepeatIndex): RepeatIndex | undefined {
  const isInRow = openForm.objects.formObject.isRepeatInRepeat(element.id);
  const index = isInRow ? repeatIndex : parentIndex(repeatIndex);
  const answers = openForm.storeData[element.id];
  if (answers?.[index]) return index;
  if (answers) return isInRow ? Object.keys(answers)[0] : 0;
  if (isInRow && Number(index) === 0) return undefined;
  openForm.prepareStore(element, index);
  return index;
}

/** Works out one calculation. What can't be worked out is shown, and its old result stays. */
export function calculate(name: string, repeatIndex: RepeatIndex): void {
  let sum: string | undefined;
  try {
    const { id } = elementNamed(name);
    sum = sumOf(name, repeatIndex);
    if (sum === undefined) keepResult(id, repeatIndex, '');
    else openForm.objects.formCalculate.setValue(id, repeatIndex, resultOf(sum));
  } catch (error) {
    log_form_error(error);
    const { msg } = (error ?? {}) as { msg?: unknown };
    const lines = ['Calculation Error ', `Object: ${name}`, `Calculation: ${sum ?? ''}`];
    if (msg) lines.push(`Message: ${msg}`);
    window.alert(lines.join('\n'));
  }
}
