import { type FormServices, form } from '../api/form';
import type { OpenFormMaps, OpeningState } from '../api/form/state';
import type { FormMembers } from './members';

/** The open form as this room knows it: `quillaven.api.form` once everything is in it. */
export type OpenForm = FormServices & OpeningState & OpenFormMaps & FormMembers;

export const openForm = form as OpenForm;
