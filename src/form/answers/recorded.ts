/**
 * A form that has been handed in is evidence. To show it, answers are mended and some are made, and
 * its status says what is on show; none of that is anybody's answer. So its files and the server get
 * what was recorded, but for what people have changed.
 */
import { fieldTypeOf } from '../fields/field-type';
import { openForm } from '../open-form';
import type { AnswerData, AnswerRecord, Answers } from '../types';
import { isShown } from './flags';

/** Answers that nobody has asked for, as they were made. */
const unasked = new WeakMap<AnswerRecord, string>();

/** What was recorded of forms in which somebody has answered anew, whatever became of that. */
const answeredAnew = new WeakSet<AnswerData>();

/** Marks an answer that is only there for its field to be drawn. */
export function markUnasked(answer: AnswerRecord): AnswerRecord {
  unasked.set(answer, gistOf(answer));
  return answer;
}

/** The answers of the open form, for whoever keeps or sends them. */
export function answersToKeep(): AnswerData {
  const { recorded, storeData } = openForm;
  if (!recorded || !storeData) return storeData;
  const isAnswered = Object.entries(storeData).some(([id, answers]) =>
    isChanged(recorded[id], answers, differsInAnswer),
  );
  if (!isAnswered) return recorded;
  answeredAnew.add(recorded);
  const kept = Object.entries(storeData).map(([id, answers]) => {
    const before = recorded[id];
    if (before && !isChanged(before, answers, differs)) return [id, before];
    const own = Object.entries(answers).map(([index, answer]) => {
      const earlier = before?.[index];
      return [index, earlier && !differs(earlier, answer) ? earlier : answer];
    });
    return [id, Object.fromEntries(own)];
  });
  return Object.fromEntries(kept);
}

/** Whether there is anything to send. */
export function isAnsweredAnew(): boolean {
  const { recorded } = openForm;
  return !recorded || answersToKeep() !== recorded || answeredAnew.has(recorded);
}

type Differs = (before: AnswerRecord | undefined, answer: AnswerRecord) => boolean;

const isChanged = (before: Answers | undefined, answers: Answers, differs: Differs): boolean =>
  Object.entries(answers).some(([index, answer]) => differs(before?.[index], answer)) ||
  Object.entries(before ?? {}).some(([index, earlier]) => earlier && !answers[index]);

const differs: Differs = (before, answer) =>
  !before ||
  (JSON.stringify(before) !== JSON.stringify(answer) && gistOf(before) !== gistOf(answer));

/** What is shown or hidden is no answer: the form's status may have done it. */
const differsInAnswer: Differs = (before, answer) =>
  differs(before, answer) &&
  (before
    ? gistOf({ ...before, visible: true }) !== gistOf({ ...answer, visible: true })
    : unasked.get(answer) !== gistOf(answer));

/** What an answer says, however it is written: mended, and without whatever is empty. */
function gistOf(answer: AnswerRecord): string {
  const mended = structuredClone(answer);
  if (mended.visible !== undefined) mended.visible = isShown(mended.visible);
  fieldTypeOf(String(openForm.formFlat[answer.id]?.objecttype))?.repair?.(mended);
  return JSON.stringify(withoutEmpty(mended));
}

function withoutEmpty(value: unknown): unknown {
  if (typeof value !== 'object' || value === null)
    return value === '' ? undefined : (value ?? undefined);
  const filled = Object.entries(value)
    .map(([name, member]) => [name, withoutEmpty(member)])
    .filter(([, member]) => member !== undefined);
  return filled.length > 0 ? Object.fromEntries(filled) : undefined;
}
