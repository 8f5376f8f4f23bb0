import type { Entry } from '../../entries.ts';
import { safetyForms } from './safety.ts';
import { serviceForms } from './service.ts';
import { plantRoomInspection, tradeForms } from './trades.ts';

/** Between them these forms use every kind of element. */
export const forms: Entry[] = [...safetyForms, ...serviceForms, ...tradeForms, plantRoomInspection];
