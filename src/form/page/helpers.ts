/** What the templates of a form can call, beside what any template can. */
import { registerMarkupHelpers } from '../../shell/template-helpers';
import type { FieldType } from '../fields/field-type';
import { fieldTypes } from '../fields/list';
import { getLocationValue } from './details';
import { formHeader, formObject, formObjectElement } from './draw';
import {
  getDisabled,
  getValue,
  getValueRaw,
  getValueTemplate,
  getVisible,
  instanceAttributes,
} from './values';

// Registering happens on import, so this module has to be loaded before a form's template is
// drawn.
registerMarkupHelpers({
  formHeader,
  formObject,
  formObjectElement,
  getDisabled,
  // The same icon name for whatever element is passed.
  getIcon: () => 'icon-form-name',
  getLocationValue,
  getValue,
  getValueRaw,
  getValueTemplate,
  getVisible,
  instanceAttributes,
});

// Helpers that belong to one field type, such as the photo count, are registered from that type's
// own entry, so a new type needs no change here.
for (const { helpers } of fieldTypes as readonly FieldType[]) {
  if (helpers) registerMarkupHelpers(helpers);
}
