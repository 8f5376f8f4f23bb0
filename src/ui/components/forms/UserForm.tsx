/*
 * Joins the general form frame to the user fields and the user schema. FormContainer holds the
 * record, checks it against the schema and submits it, while UserFields draws the inputs and
 * reports changes. The id of the initial record decides whether the form speaks of a new user or
 * of editing.
 */
import type { ReactElement } from 'react';
import type { AdapterUserDef } from '../../adapters/types';
import userSchema from '../../validation-schemas/user';
import { BackPaperToolbar, type BackPaperToolbarProps } from '../ui/PaperToolbar';
import { FormContainer, type FormContainerProps } from './FormContainer';
import { UserFields, type UserFieldsOptions } from './UserFields';

interface UserFormProps
  extends Omit<
    FormContainerProps<AdapterUserDef, UserFieldsOptions>,
    'FieldsComponent' | 'toolbar' | 'validationSchema'
  > {
  ToolbarProps?: BackPaperToolbarProps;
}

/**
 * An id of 0 makes the title "New User" and has UserFields treat the record as new, with default
 * groups and a required password.
 */
const newUser: AdapterUserDef = {
  id: 0,
  userType: 3,
  userName: '',
  name: '',
  phone: '',
  email: '',
  password: '',
  jobTitle: '',
  homePhone: '',
  emergencyName: '',
  emergencyPhone: '',
  homeAddress: '',
  startAddress: '',
  endAddress: '',
  notes: '',
  securityKey: '',
  dob: undefined,
  startDate: undefined,
  endDate: undefined,
  base64Photo: undefined,
  base64PhotoSmall: undefined,
  resetPhoto: 'false',
  groups: [],
};

/** Makes a user of the company, or changes one's personal details. */
export function UserForm({
  initialValue = newUser,
  ToolbarProps,
  ...form
}: UserFormProps): ReactElement {
  const title = Number(initialValue.id) ? 'Edit Personal Details' : 'New User';
  return (
    <FormContainer
      toolbar={<BackPaperToolbar title={title} {...ToolbarProps} />}
      validationSchema={userSchema}
      initialValue={initialValue}
      FieldsComponent={UserFields}
      {...form}
    />
  );
}
