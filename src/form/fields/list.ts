/*
 * Gathers the types of field into one ordered list, derives the union of their names from it and
 * registers the list as soon as the module is loaded. Lookups by type name depend on that
 * registration, so this module has to run before a form is worked on.
 */
import { registerFieldTypes } from './field-type';
import { formAsset } from './formAsset/formAsset';
import { formAssetItem } from './formAssetItem/formAssetItem';
import { formAttachment } from './formAttachment/formAttachment';
import { formBarcode } from './formBarcode/formBarcode';
import { formCalculate } from './formCalculate/formCalculate';
import { formCanvas } from './formCanvas/formCanvas';
import { formCRM } from './formCRM/formCRM';
import { formCRMLocation } from './formCRMLocation/formCRMLocation';
import { formGPS } from './formGPS/formGPS';
import { formInlineImage } from './formInlineImage/formInlineImage';
import { formLabel } from './formLabel/formLabel';
import { formLineSpace } from './formLineSpace/formLineSpace';
import { formMultiple } from './formMultiple/formMultiple';
import { formPageSplit } from './formPageSplit/formPageSplit';
import { formPayment } from './formPayment/formPayment';
import { formPhoto } from './formPhoto/formPhoto';
import { formRecord } from './formRecord/formRecord';
import { formRepeatable } from './formRepeatable/formRepeatable';
import { formRow } from './formRow/formRow';
import { formSignature } from './formSignature/formSignature';
import { formSlider } from './formSlider/formSlider';
import { formSubheader } from './formSubheader/formSubheader';
import { formText } from './formText/formText';

/** Every type of field, in the order in which their actions hear an event. */
export const fieldTypes = [
  formAssetItem,
  formAsset,
  formGPS,
  formText,
  formMultiple,
  formBarcode,
  formCRMLocation,
  formCRM,
  formAttachment,
  formPhoto,
  formCanvas,
  formRecord,
  formPayment,
  formSlider,
  formSignature,
  formRepeatable,
  formRow,
  formSubheader,
  formCalculate,
  formLabel,
  formInlineImage,
  formPageSplit,
  formLineSpace,
] as const;

/**
 * Follows the list by itself: an entry added above widens the union, provided that its `type` is
 * declared as a literal and not as a plain string.
 */
export type FieldTypeName = (typeof fieldTypes)[number]['type'];

// Handed over from here because the fields themselves import from `field-type`; an import of the
// list over there would close a circle.
registerFieldTypes(fieldTypes);
