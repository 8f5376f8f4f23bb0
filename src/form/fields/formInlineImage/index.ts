/*
 * Registers a picture that belongs to the form and takes no answer. Its one helper gives templates
 * the encoded address, built from the open form's id and the element's `resourceEntry`.
 */
import { paths } from '../../../api/file-tree/paths';
import type { Id } from '../../../core/values';
import { encoded } from '../../../shell/template-helpers';
import { openForm } from '../../open-form';
import type { FormElement } from '../../types';
import { fieldType } from '../field-type';
import './picture-field.css';

export const formInlineImage = fieldType({
  type: 'formInlineImage',
  // There is nothing to answer.
  empty: { opened: () => ({}), prefilled: () => ({}), touched: () => ({}) },
  helpers: {
    getInlineImageURL: ({ content }: FormElement): string =>
      encoded(paths.url.formImage(openForm.formID, content.resourceEntry as Id)),
  },
});
