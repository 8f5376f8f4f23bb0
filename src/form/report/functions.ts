/** What a template can have done with an element: `function='["value", "checkIfChecked", "state", "Pass"]'`. */
import { fillPictures, photosIn } from '../fields/formPhoto/in-report';
import type { RepeatIndex } from '../types';
import { answersOf, getAnswersRaw } from './answers';
import { chosenAmong } from './choices';
import type { Report } from './report';

export type ReportFunction = [kind: string, name: string, ...given: unknown[]];

/** Gives true: the next function follows. */
export function parseFunction(
  element: HTMLElement,
  repeatIndex: RepeatIndex,
  [kind, name, ...given]: ReportFunction,
  report: Report,
): true {
  if (kind === 'value' && name === 'flattenImages') flattenImages(element, given, report);
  if (kind === 'value' && name === 'checkIfChecked') {
    const [field, wanted] = given;
    const isChecked = chosenAmong(getAnswersRaw(String(field), repeatIndex), [wanted].flat());
    if (isChecked) element.setAttribute('checked', 'checked');
  }
  return true;
}

/** No paper has room for more, and a slip of the pen would freeze the app. */
const MOST_PER_ROW = 100;

/**
 * Lays out the photos of a field, in every instance of it or of its section, in rows of so many cells.
 * The element holds what stands for one photo.
 */
function flattenImages(element: HTMLElement, given: unknown[], report: Report): void {
  const perRow = Math.min(MOST_PER_ROW, Math.max(1, Math.trunc(Number(given.at(-1))) || 1));
  const [around = '', field = around] = given.slice(0, -1).map(String);
  const rows = Object.keys(answersOf(around) ?? {}).flatMap((repeatIndex) => {
    const photos = photosIn(answersOf(field)?.[repeatIndex]?.value);
    const cells = photos.map(() => {
      const copy = element.cloneNode(true) as HTMLElement;
      report.processElements(copy, repeatIndex);
      return [...copy.childNodes];
    });
    const body = element.ownerDocument.createElement('tbody');
    for (let first = 0; first < cells.length; first += perRow) {
      const row = body.insertRow();
      row.append(...cells.slice(first, first + perRow).flat());
      for (let missing = cells.length; missing < first + perRow; missing++) row.insertCell();
    }
    fillPictures(body, photos, report);
    return [...body.rows];
  });
  element.replaceWith(...rows);
}
