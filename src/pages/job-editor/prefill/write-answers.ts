import { log_error } from '../../../api/base/log-error';
import {
  type ContactDetail,
  detailText,
  readContactDetails,
} from '../../../api/db/crm/contact-details';
import type { ClientLocation } from '../../../api/db/crm/location';
import { dateFormat } from '../../../core/dates';
import { type Id, isSetId } from '../../../core/values';
import { addressOf, partsOf } from '../../../form/fields/formCRMLocation/address';
import type { FieldTypeName } from '../../../form/fields/list';
import type { AnswerData, AnswerRecord, FormElement, RepeatIndex } from '../../../form/types';

/** The forms of a job, and what the job knows for them beside single texts. */
export interface JobForms {
  answers: Record<string, AnswerData>;
  /** The questions of the attached forms, by form and question. */
  questions: Record<string, Record<string, FormElement>>;
  client: { clientID: Id; contactID: Id; clientName: string; contactName: string };
  contactDetails: readonly ContactDetail[];
  /** Where the job is, if that is one of the client's places. */
  location?: ClientLocation & { primaryAddress?: string };
}

/** One of the places where a form asks something. */
interface Place {
  formID: string;
  id: string;
  repeatIndex: RepeatIndex;
}

const plainName = (name: unknown): string => String(name).toLowerCase().replace(/\s/g, '');

/** Answers all questions that go by one of these names with a value of the job. */
export function writeAnswers(forms: JobForms, names: readonly string[], value: unknown): void {
  const wanted = new Set(names.map((name) => name.toLowerCase()));
  const text = String(value ?? '');
  for (const [formID, answers] of Object.entries(forms.answers)) {
    // Beside the answers stands the title of the saved form.
    for (const [id, instances] of Object.entries(answers ?? {})) {
      if (id === 'title' || typeof instances !== 'object') continue;
      for (const [repeatIndex, answer] of Object.entries(instances ?? {})) {
        if (!wanted.has(plainName(answer?.objectname))) continue;
        try {
          writers[answer.type as FieldTypeName]?.(answer, text, forms, { formID, id, repeatIndex });
        } catch (error) {
          log_error(error);
        }
      }
    }
  }
}

type Writer = (answer: AnswerRecord, text: string, forms: JobForms, place: Place) => void;

const writeText: Writer = (answer, text) => {
  answer.value = { text };
};

/** By the type of the question; a job has nothing to say to others. */
const writers: Partial<Record<FieldTypeName, Writer>> = {
  formText: writeText,
  formBarcode: writeText,

  formMultiple(answer, text, { questions }, { formID, id }) {
    const choices = questions[formID]?.[id]?.content.value;
    answer.value = withChoice(answer.value, text, choices as Record<string, { item?: unknown }>);
  },

  formCRM(answer, _text, forms, place) {
    answer.value = { ...forms.client };
    CacheVariableToForm(forms, place, forms.contactDetails);
  },

  formCRMLocation(answer, _text, forms, place) {
    if (!forms.location) return;
    const { location } = forms;
    const primaryAddress = location.primaryAddress || addressOf(location);
    answer.value = { primaryAddress, id: location.id, ...partsOf(location) };
    CacheVariableToForm(forms, place, forms.location.cachedata);
  },
};

/** Ticks the choices that read like the text. Without one the text is a choice of the worker's own. */
function withChoice(
  before: unknown,
  text: string,
  choices: Record<string, { item?: unknown }> = {},
): Record<string, unknown> {
  const isMap = typeof before === 'object' && before !== null && !Array.isArray(before);
  const answer: Record<string, unknown> = isMap ? { ...before } : { other: {} };
  if (text === '') return answer;
  const matching = Object.entries(choices).filter(
    ([key, choice]) => key !== 'other' && choice?.item === text,
  );
  if (matching.length > 0) {
    return { ...answer, ...Object.fromEntries(matching.map(([key]) => [key, text])) };
  }
  const other: Record<string, unknown> = { ...(answer.other as object | undefined) };
  const known = Object.keys(other).find((key) => other[key] === text);
  const key = known ?? firstFree(other);
  return { ...answer, [`_${key}`]: text, other: { ...other, [key]: text } };
}

function firstFree(entries: object): number {
  let number = 1;
  while (number in entries) number += 1;
  return number;
}

/** Copies details of a contact or a place into the texts that the company has linked to them. */
export function CacheVariableToForm(
  { answers, questions }: JobForms,
  { formID, id, repeatIndex }: Place,
  stored: unknown,
): void {
  const links = questions[formID]?.[id]?.content.links as Record<string, Id> | undefined;
  if (!links) return;
  for (const detail of readContactDetails(stored)) {
    const linked = Object.hasOwn(links, detail.type) ? links[detail.type] : undefined;
    const answer = isSetId(linked) ? answers[formID]?.[linked]?.[repeatIndex] : undefined;
    if (answer?.type !== 'formText') continue;
    answer.value = { text: detailText(detail, dateFormat()) };
  }
}
