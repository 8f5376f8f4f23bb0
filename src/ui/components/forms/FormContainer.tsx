import Box, { type BoxProps } from '@mui/material/Box';
import Button from '@mui/material/Button';
import { type ComponentType, type FormEvent, type ReactElement, useState } from 'react';
import type { AnySchema, ValidationError } from 'yup';
import { joinSx } from '../sx';
import { ActionsBar } from './elements/ActionsBar';
import { ErrorList } from './elements/ErrorList';

/** Messages by the field that they belong to. */
export type FieldErrors = Readonly<Partial<Record<string, readonly string[]>>>;

/** What shows a record's fields, and tells the whole record after each change. */
export interface FieldsProps<Value> {
  initialValue: Value;
  errors: FieldErrors;
  onChange(value: Value): void;
}

export interface FormContainerProps<Value extends object, Further extends object = object>
  extends Omit<BoxProps, 'onSubmit' | 'onChange'> {
  initialValue?: Value;
  onSubmit?(value: Value, event: FormEvent): unknown;
  /** What somebody else has to say, such as the server. */
  errors?: readonly string[];
  validate?: boolean;
  validationSchema?: AnySchema;
  FieldsComponent: ComponentType<FieldsProps<Value> & Further>;
  FieldsComponentProps?: Further;
  toolbar?: ReactElement;
  /** In place of the button "Save". */
  buttons?: ReactElement;
  onChange?(value: Value): void;
  loading?: boolean;
}

const INVALID =
  'It looks like one or more fields are invalid. Please correct any validation errors in the fields above.';

/** The frame of a form: holds the record that people edit, and hands it in once it is valid. */
export function FormContainer<Value extends object, Further extends object>({
  initialValue = {} as Value,
  onSubmit,
  errors = [],
  sx,
  validate = true,
  validationSchema,
  FieldsComponent,
  FieldsComponentProps = {} as Further,
  toolbar,
  buttons,
  onChange,
  loading = false,
  ...form
}: FormContainerProps<Value, Further>): ReactElement {
  const [value, setValue] = useState(initialValue);
  const [submitting, setSubmitting] = useState(false);
  const [fieldErrors, setFieldErrors] = useState<FieldErrors>({});

  const change = (changed: Value): void => {
    setFieldErrors({});
    setValue(changed);
    onChange?.(changed);
  };

  const isValid = (): boolean => {
    try {
      validationSchema?.validateSync(value, { abortEarly: false });
      return true;
    } catch (error) {
      if (isValidationError(error)) setFieldErrors(byField(error));
      // The record itself, with a password perhaps, stays out of the log.
      console.error(isValidationError(error) ? error.inner.map(described) : error);
      return false;
    }
  };

  const submit = async (event: FormEvent): Promise<void> => {
    event.preventDefault();
    if (validate && !isValid()) return;
    setSubmitting(true);
    try {
      await onSubmit?.(value, event);
    } finally {
      setSubmitting(false);
    }
  };

  if (!FieldsComponent) return <>You must provide a FieldsComponent prop.</>;
  const column = { display: 'flex', flexDirection: 'column' };
  return (
    <Box component="form" noValidate onSubmit={submit} sx={joinSx(column, sx)} {...form}>
      {toolbar}
      <FieldsComponent
        initialValue={initialValue}
        errors={fieldErrors}
        onChange={change}
        {...FieldsComponentProps}
      />
      {validate && Object.keys(fieldErrors).length > 0 && <ErrorList errors={[INVALID]} />}
      {errors.length > 0 && <ErrorList errors={errors} />}
      <ActionsBar>
        {buttons ?? (
          <Button type="submit" variant="contained" disabled={loading || submitting}>
            Save
          </Button>
        )}
      </ActionsBar>
    </Box>
  );
}

const isValidationError = (error: unknown): error is ValidationError =>
  error instanceof Error && error.name === 'ValidationError';

const described = ({ path, message }: ValidationError): string => `${path}: ${message}`;

/** An error in an element of a list belongs to the list. */
function byField({ inner }: ValidationError): FieldErrors {
  const fields: Record<string, string[]> = {};
  for (const { path = '', message } of inner) {
    const [field = ''] = path.split('[');
    fields[field] = [...new Set(fields[field]).add(message)];
  }
  return fields;
}
