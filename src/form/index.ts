/** The form engine. Loading it puts its members into `quillaven.api.form`. */
import { quillaven } from '../namespace';
import { templatesById } from '../views';
import { eventsOf } from './binding/events';
import { exec } from './binding/exec';
import type { FieldType } from './fields/field-type';
import { labelEmitter } from './fields/formLabel/mentions';
import { fieldTypes } from './fields/list';
import { openForm } from './open-form';
import './page/helpers';
import './page/sheet.css';

Object.assign(
  quillaven.views,
  templatesById(
    import.meta.glob<string>('./**/*.hbs', { query: '?raw', import: 'default', eager: true }),
  ),
);

const byType = <Part>(part: (field: FieldType) => Part): Record<string, Part> =>
  Object.fromEntries(fieldTypes.map((field) => [field.type, part(field)]));

Object.assign(openForm, {
  exec,
  labelEmitter,
  events: byType(eventsOf),
  objects: byType(({ operations = {} }) => operations),
});
