/** The photos of an answer: what is stored of each, and where its picture is. */
import type { Opening } from '../../../api/formsync/opening';
import type { Id } from '../../../core/values';
import { containerOf } from '../../instances/containers';
import { answerOf, findMedium } from '../../media';
import { openForm } from '../../open-form';
import { countText } from '../../page/counts';
import type { AnswerRecord, Instance } from '../../types';

export interface Photo {
  /** Its name in the form's store folder, and with the server. */
  file: string;
  notes: string;
  tags: Record<string, string>;
  date: string;
  /** The server's form from which it was copied, and with which its file still lies. */
  copyFrom?: Id;
  /** Where else the server has its picture. */
  cacheurl?: string;
}

export interface PhotoValue {
  /** Photos by their slots. */
  img: Record<string, Photo>;
  url?: string;
}

type PhotoAnswer = AnswerRecord & { value: PhotoValue };

/** The answer, in order for new photos; none when the form has no such field. */
export function photoAnswer(instance: Instance): PhotoAnswer | undefined {
  const answer = answerOf(instance) as PhotoAnswer | undefined;
  if (answer) answer.value.img ??= {};
  return answer;
}

/** The slot for the next photo. */
export function findEmptyID({ value }: AnswerRecord<Partial<PhotoValue>>): number {
  const slots = Object.keys(value?.img ?? {}).map(Number);
  return Math.max(0, ...slots.filter(Number.isFinite)) + 1;
}

/** The picture of a photo, for whoever shows it, draws on it or prints it: a file, else an address. */
export async function findPhoto(
  opening: Opening,
  { file, copyFrom, cacheurl }: Pick<Photo, 'file' | 'copyFrom' | 'cacheurl'>,
): Promise<File | string> {
  const found = await findMedium(opening, file, copyFrom);
  return typeof found === 'string' && cacheurl ? cacheurl : found;
}

export const getPhotoCount = countText(
  'img',
  'No Photos Attached',
  '1 Photo Attached',
  'Photos Attached',
);

/** Where the field tells how many photos it has. */
export const countOf = ({ id, repeatedCount }: Instance): Element | null | undefined =>
  containerOf(id, repeatedCount)?.querySelector('.formPhoto-count');

/** @param text what else there is to tell */
export function showCount(instance: Instance, text?: string): void {
  const element = openForm.formFlat[instance.id];
  const count = countOf(instance);
  if (count && element) count.textContent = text ?? getPhotoCount(element, instance.repeatedCount);
}

export const updateView = (node: Element): void => showCount(openForm.getElement(node));
