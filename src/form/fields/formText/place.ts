/** Text fields that hold a place: its name is the text, and where it is stands below. */
import { geo, type Point } from '../../../api/network/geo';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import { answerAround, sameAnswer } from '../../opening';
import { getLocationValue } from '../../page/details';
import { showLooking } from '../looking';
import { enter } from './answer';

/** Fills in where the phone is. */
export async function findPlace(button: HTMLElement): Promise<void> {
  if (!answerAround(button)) return;
  const isThere = sameAnswer(openForm.getElement(button));
  const point = await whereThePhoneIs(button);
  if (point && isThere()) await keepPlace(button, point);
}

/** Nothing when the phone can't tell. The button shows that it is looking. */
export async function whereThePhoneIs(button: HTMLElement): Promise<Point | undefined> {
  const found = showLooking(button);
  return geo.getCoords
    .promise()
    .catch(() => undefined)
    .finally(found);
}

/** Stores a field's place: first where it is, then its name, once that is known. */
export async function keepPlace(node: HTMLElement, { lat, lng }: Point): Promise<void> {
  const { id, repeatedCount } = openForm.getElement(node);
  const isThere = sameAnswer({ id, repeatedCount });
  const container = containerOf(id, repeatedCount) ?? node;
  setLatLng(container, lat, lng);
  updateView(container);
  const spinner = container.querySelector('.formText-location-spinner');
  if (spinner) spinner.innerHTML = '<span class="spinner"></span>';
  const place = await geo.resolveCoordsToAddress.promise(lat, lng);
  if (place !== undefined && isThere()) enter(id, repeatedCount, place);
  spinner?.replaceChildren();
}

export function setLatLng(node: Element, lat: number, lng: number): void {
  Object.assign(answerAround<object>(node)?.value ?? {}, { lat, lng });
}

/** Shows the stored position below the field. */
export function updateView(node: Element): void {
  const { id, repeatedCount } = openForm.getElement(node);
  const details = openForm.getContainer(node)?.querySelector('.formText-details');
  const element = openForm.formFlat[id];
  if (details && element) details.innerHTML = getLocationValue(element, repeatedCount);
}

/** Enters the name of the place. */
export function setValueFromFetch(node: Element, text: string): void {
  const { id, repeatedCount } = openForm.getElement(node);
  enter(id, repeatedCount, text);
}
