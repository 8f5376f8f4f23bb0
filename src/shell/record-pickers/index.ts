import { pickClient } from './client';
import { pickLocation } from './location';
import { addZone, listZones, pickZone } from './zone';

/**
 * Lists from which people pick the client, location or zone that a screen asks for, as
 * `quillaven.api.client`.
 */
export const recordPickers = {
  openModal: pickClient,
  openLocationModal: pickLocation,
  openZoneModal: pickZone,
  newZonePopup: addZone,
  getZoneOptions: listZones,
};
