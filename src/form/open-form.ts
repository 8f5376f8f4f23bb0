import { type FormServices, form } from '../api/form';
import type { FormFields, OpenFormMaps } from '../api/form/session';
import type { FormMembers } from './members';

/** The open form as this room knows it: `quillaven.api.form` once everything is in it. */
export type OpenForm = FormServices & FormFields & OpenFormMaps & FormMembers;

export const openForm = form as OpenForm;
