/** A map on which people put a pin where a text field's place is. */
import type { Point } from '../../../api/network/geo';
import { closePopup, find, on, openPopup } from '../../../page-kit';
import { type MapsService, mapsService } from '../../../platform/maps';
import { mapsAddMarker, mapsOrNotice } from '../../../shell/maps';
import { openForm } from '../../open-form';
import { answerAround, sameAnswer } from '../../opening';
import type { TextValue } from './answer';
import { keepPlace, whereThePhoneIs } from './place';
import tGmapsMarker from './tGmapsMarker.hbs';

const CLOSE_UP = 20;

/** The map begins where the field's place is, else where the phone is. */
export async function showMap(button: HTMLElement): Promise<void> {
  const answer = answerAround<TextValue>(button);
  if (!answer) return;
  // Taken before the first wait and asked after each one, so that no map opens for an answer that
  // has gone meanwhile.
  const isThere = sameAnswer(openForm.getElement(button));
  const service = await mapsOrNotice('Place Mapmarker', 'Loading').catch(() => undefined);
  if (!service || !isThere()) return;
  const { lat, lng } = answer.value;
  // A latitude of 0 counts as a place, since "0" isn't empty. Null, undefined and "" lead on to
  // the phone's position. A missing longitude becomes 0.
  if (String(lat ?? '') !== '') {
    openMap(service, button, { lat: Number(lat), lng: Number(lng ?? 0) });
    return;
  }
  const point = await whereThePhoneIs(button);
  if (point && isThere()) openMap(service, button, point);
}

function openMap(service: MapsService, button: HTMLElement, start: Point): void {
  closePopup('tGmapsModal');
  const popup = openPopup(tGmapsMarker());
  const told = find(popup.element, '#gmapsmarker_latlng');
  told.textContent = `Latitude/Longitude=${start.lat},${start.lng}`;

  const canvas = find(popup.element, '#gmapsmarker_canvas');
  const map = new service.Map(canvas, { center: start, zoom: CLOSE_UP });
  const pin = mapsAddMarker(map, 'Location', { latlng: start, draggable: true });
  // Reads the pin anew at each call, so a save takes the place of the last drag or tap.
  const pinned = (): Point => ({ lat: pin.getPosition().lat(), lng: pin.getPosition().lng() });
  const tell = (): void => {
    told.textContent = `Latitude/Longitude= ${pinned().lat},${pinned().lng}`;
  };
  pin.addListener('drag', tell);
  map.addListener('click', ({ latLng }) => {
    pin.setPosition(latLng);
    tell();
  });

  Object.assign(openForm, { gmapsModal: popup, gmap: map, gmapElem: button });
  window.addEventListener('resize', resize);
  // Already settled, so closing without a save leaves the clean-up below nothing to wait for.
  let saved = Promise.resolve();
  on(popup.element, 'click', '#form-update-gmaps', () => {
    // Has to be set before the popup closes, because the clean-up awaits whatever stands here.
    saved = keepPlace(button, pinned());
    popup.close();
  });
  void popup.closed.then(async () => {
    // A newer map may have taken over by now. Both share the one resize listener, so the older
    // popup must not remove it.
    if (openForm.gmapsModal === popup) {
      Object.assign(openForm, { gmapsModal: null, gmap: null });
      window.removeEventListener('resize', resize);
    }
    await saved;
    // The button stays known until its place is stored, and longer if a map is open again by then.
    if (openForm.gmapElem === button && !openForm.gmapsModal) openForm.gmapElem = null;
  });
}

/** The map fills what the window leaves it, and has to hear of it. */
export function resize(): void {
  if (openForm.gmap) mapsService()?.event.trigger(openForm.gmap, 'resize');
}
