import type { FieldType } from './field-type';
import { formAsset } from './formAsset';
import { formAssetItem } from './formAssetItem';
import { formAttachment } from './formAttachment';
import { formBarcode } from './formBarcode';
import { formCalculate } from './formCalculate';
import { formCanvas } from './formCanvas';
import { formCRM } from './formCRM';
import { formCRMLocation } from './formCRMLocation';
import { formGPS } from './formGPS';
import { formInlineImage } from './formInlineImage';
import { formLabel } from './formLabel';
import { formLineSpace } from './formLineSpace';
import { formMultiple } from './formMultiple';
import { formPageSplit } from './formPageSplit';
import { formPayment } from './formPayment';
import { formPhoto } from './formPhoto';
import { formRecord } from './formRecord';
import { formRepeatable } from './formRepeatable';
import { formRow } from './formRow';
import { formSignature } from './formSignature';
import { formSlider } from './formSlider';
import { formSubheader } from './formSubheader';
import { formText } from './formText';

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

const byName = new Map<string, FieldType>(fieldTypes.map((field) => [field.type, field]));

export const fieldTypeOf = (objecttype: string): FieldType | undefined => byName.get(objecttype);
