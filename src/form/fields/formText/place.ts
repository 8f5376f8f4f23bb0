/** Text fields that hold a place: its name is the text, and where it is stands below. */
import { geo } from '../../../api/network/geo';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import { sameOpening } from '../../opening';
import { getLocationValue } from '../../page/details';
import { enter } from './answer';

/** Fills in where the phone is: the position first, its name when that is known. */
export function findPlace(node: HTMLElement): void {
  const { id, repeatedCount } = openForm.getElement(node);
  if (!openForm.checkIfObjectIsValid(id, repeatedCount)) return;
  const answer = openForm.storeData[id]?.[repeatedCount];
  const isSameForm = sameOpening();
  const isAsked = (): boolean => isSameForm() && openForm.storeData[id]?.[repeatedCount] === answer;

  geo.getCoords(({ lat, lng }) => {
    if (!isAsked()) return;
    const container = containerOf(id, repeatedCount) ?? node;
    const spinner = container.querySelector('.formText-location-spinner');
    if (spinner) spinner.innerHTML = '<span class="spinner"></span>';
    setLatLng(container, lat, lng);
    updateView(container);
    geo.resolveCoordsToAddress(lat, lng, (place) => {
      if (!isAsked()) return;
      enter(id, repeatedCount, place);
      containerOf(id, repeatedCount)
        ?.querySelector('.formText-location-spinner')
        ?.replaceChildren();
    });
  });
}

export function setLatLng(node: Element, lat: number, lng: number): void {
  const { id, repeatedCount } = openForm.getElement(node);
  if (!openForm.checkIfObjectIsValid(id, repeatedCount)) return;
  Object.assign(openForm.storeData[id]?.[repeatedCount]?.value ?? {}, { lat, lng });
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
