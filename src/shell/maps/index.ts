import { initGoogleLookup } from './address-lookup';
import { loadGoogleMapsAPI, mapsAddMarker, mapsOrNotice } from './open-maps';

export { map } from './map-picker';
export { mapsAddMarker, mapsOrNotice };

/** Members of `myNS.helper`. One script brings maps and address lookups alike. */
export const mapHelpers = {
  loadGoogleMapsAPI,
  loadGooglePlacesAPI: loadGoogleMapsAPI,
  mapsAddMarker,
  initGoogleLookup,
};
