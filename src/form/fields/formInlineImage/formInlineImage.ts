/*
 * Registers a picture that belongs to the form itself and takes no answer. Template and report get
 * the same address from `addressOf`, built from the open form's id and the element's
 * `resourceEntry`.
 */
import { paths } from '../../../api/file-tree/paths';
import type { Id } from '../../../core/values';
import { encoded } from '../../../shell/template-helpers';
import { openForm } from '../../open-form';
import type { FormElement } from '../../types';
import { fieldType, silent } from '../field-type';
import './picture-field.css';
import formObject_formInlineImage from './formObject_formInlineImage.hbs';
import formObjectElem_formInlineImage from './formObjectElem_formInlineImage.hbs';

/**
 * The form's id is read at each call, so the address follows whichever form is open at that
 * moment.
 */
const addressOf = ({ content }: FormElement): string =>
  paths.url.formImage(openForm.formID, content.resourceEntry as Id);

export const formInlineImage = fieldType({
  type: 'formInlineImage',
  ...silent,
  row: formObject_formInlineImage,
  cell: formObjectElem_formInlineImage,
  // There is nothing to answer.
  empty: { opened: () => ({}), prefilled: () => ({}), touched: () => ({}) },
  helpers: { getInlineImageURL: (element: FormElement): string => encoded(addressOf(element)) },
  report: {
    show(place, _answer, element): void {
      // The address is set as a property and not written into markup, so it isn't passed through
      // `encoded` as the helper's is.
      for (const picture of place.querySelectorAll('img')) picture.src = addressOf(element);
    },
  },
});
