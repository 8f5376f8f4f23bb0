/** How the answer of a text field begins, what it counts as and how it is set from elsewhere. */
import { daysLater, wallClock } from '../../../core/company-clock';
import { date, dateFormat, timeFormat } from '../../../core/dates';
import { type Id, isSetId } from '../../../core/values';
import { answerAt } from '../../answers/answer-at';
import { settleFlag } from '../../answers/flags';
import { mendValue } from '../../answers/mend';
import { variable } from '../../answers/variable';
import { openForm } from '../../open-form';
import type { AnswerRecord, FormElement, RepeatIndex, Settings } from '../../types';
import { tellChange } from '../enter-text';
import { textField } from '../text-field';
import { inputOf, show } from './input';

export interface TextValue {
  text: string;
  /** What people have typed, of which the field's format has made the text. */
  typed?: string;
  /** Of a place that was found or picked. */
  lat?: number;
  lng?: number;
}

export interface TextSettings extends Settings {
  choiceType?: string;
  maxLength?: number | string;
  casing?: string;
  stringFormat?: string | { stringFormat?: string } | null;
  copyFrom?: Id;
  userVariable?: string;
}

export const empty = {
  ...textField.empty,
  prefilled: (element: FormElement) => ({ value: { text: currentMoment(element) } }),
};

export const repair = (answer: AnswerRecord): void => mendValue(answer, { text: '' });

/** An empty field takes the moment or a variable. A copy takes its source's text, whatever it held. */
export function prepare(answer: AnswerRecord, element: FormElement): void {
  repair(answer);
  const value = answer.value as TextValue;
  const { copyFrom, userVariable } = element.content as TextSettings;
  value.text ||= currentMoment(element);
  value.text ||= variable(String(userVariable ?? ''));
  if (isSetId(copyFrom) && !openForm.loading && isAnswered(copyFrom, answer.repeatedCount)) {
    const { getValue } = openForm.objects.formObject;
    value.text = getValue(copyFrom, answer.repeatedCount).join('');
  }
}

/** A source that stands in rows has no answer to show outside them. */
function isAnswered(source: Id, repeatIndex: RepeatIndex): boolean {
  const answers = openForm.storeData[source];
  return !answers || answerAt(answers, repeatIndex) !== undefined;
}

/** Today or now, for the dates and times that begin with it. */
function currentMoment({ content }: FormElement): string {
  if (!settleFlag(content, 'autoDefault')) return '';
  if (content.choiceType === 'date') return date(dateFormat());
  return content.choiceType === 'time' ? date(timeFormat()) : '';
}

/** Answers as if somebody had typed it, also when the field isn't on the page. */
export function enter(id: Id, repeatIndex: RepeatIndex, value: unknown): HTMLElement | null {
  const isDate = openForm.formFlat[id]?.content.choiceType === 'date';
  const text = isDate && isNumber(value) ? dayAt(Number(value)) : String(value ?? '');
  const input = inputOf(id, repeatIndex);
  if (input && show(input, text)) tellChange(input);
  else openForm.objects.formText.setValue(id, repeatIndex, text);
  return input;
}

const DAY = 86_400;
const HALF_YEAR = 182;

/** Some days after a midnight in summer, another is still to come: the clocks have gone back. */
function dayAt(instant: number): string {
  const late = instant - daysLater(instant, -HALF_YEAR) - HALF_YEAR * DAY;
  const isBeforeMidnight = late > 0 && wallClock(instant + late) % DAY === 0;
  return date(dateFormat(), isBeforeMidnight ? instant + late : instant);
}

/** Dates come from calculations and tables as unix seconds. */
const isNumber = (value: unknown): value is number | string =>
  typeof value === 'number' ||
  (typeof value === 'string' && value.trim() !== '' && !Number.isNaN(Number(value)));
