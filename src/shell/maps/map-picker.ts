import { closePopup, find, on, openPopup, toShow } from '../../page-kit';
import { mapsOrNotice } from './open-maps';
import tAssetEditMapModal from './tAssetEditMapModal.hbs';

interface PickedPosition {
  latitude: number;
  longitude: number;
}

const ID = 'asset-map-edit-modal';
const CLOSE_UP = 18;

/**
 * Lets people move a satellite map under a pin, and gives the position that they save. Rejects, without
 * a reason, when they leave the map or when there is none; then they have been told why.
 */
async function open(lat: number | string, lng: number | string): Promise<PickedPosition> {
  const service = await toShow(mapsOrNotice('Map View'));
  closePopup(ID);
  const popup = openPopup(tAssetEditMapModal());
  const map = new service.Map(find(popup.element, '#asset-map-edit_gmaps_canvas'), {
    center: { lat: Number(lat), lng: Number(lng) },
    zoom: CLOSE_UP,
    mapTypeId: 'satellite',
  });
  return new Promise((resolve, reject) => {
    void popup.closed.then(() => reject());
    on(popup.element, 'click', '#asset-update-map', () => {
      const centre = map.getCenter();
      resolve({ latitude: centre.lat(), longitude: centre.lng() });
      popup.close();
    });
  });
}

export const map = { open };
