import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Skeleton from '@mui/material/Skeleton';
import { type ReactElement, useCallback, useEffect, useRef, useState } from 'react';
import { ActionsBar } from '../../ui/components/forms/elements/ActionsBar';

export interface FieldValues<Value> {
  /** The values are being fetched or saved. */
  loading: boolean;
  value: Value;
  handleChange<Field extends keyof Value>(field: Field, fieldValue: Value[Field]): void;
  setValue(value: Value): void;
  dirty: boolean;
  setDirty(dirty: boolean): void;
  /** "Cancel" and "Save", once something has changed. It stands after the form. */
  ActionsBar: ReactElement | null;
  /** Stands in place of a form whose values aren't there: on their way, or not to be had. */
  placeholder: ReactElement | null;
}

interface FieldOptions<Value> {
  /** A failure that it rejects with has been told; what was typed stays. */
  onSave?(value: Value): Promise<unknown>;
}

/** The values of a settings page: a record, or a function that fetches one. */
export function useFieldValues<Value extends object>(
  initialValue: Value | (() => Promise<Value>),
  { onSave = async () => {} }: FieldOptions<Value> = {},
): FieldValues<Value> {
  const isFetched = typeof initialValue === 'function';
  const starting = useRef(isFetched ? ({} as Value) : { ...initialValue });
  const first = useRef(initialValue);
  const [value, setValue] = useState(starting.current);
  const [loading, setLoading] = useState(true);
  const [failed, setFailed] = useState(false);
  const [dirty, setDirty] = useState(false);

  const load = useCallback(async (): Promise<void> => {
    const source = first.current;
    if (typeof source === 'function') {
      setLoading(true);
      setFailed(false);
      try {
        starting.current = await source();
        setValue(starting.current);
      } catch {
        setFailed(true);
      }
    }
    setLoading(false);
  }, []);
  useEffect(() => void load(), [load]);

  const save = (): void => {
    setLoading(true);
    const settle = (): void => setLoading(false);
    onSave(value).then(settle, settle);
  };
  const cancel = (): void => {
    setValue(starting.current);
    setDirty(false);
  };

  return {
    loading,
    value,
    handleChange(field, fieldValue) {
      setValue((before) => ({ ...before, [field]: fieldValue }));
      setDirty(true);
    },
    setValue,
    dirty,
    setDirty,
    ActionsBar: dirty ? (
      <ActionsBar>
        <Button onClick={cancel}>Cancel</Button>
        <Button variant="contained" disabled={loading} onClick={save}>
          Save
        </Button>
      </ActionsBar>
    ) : null,
    placeholder: isFetched ? standIn(loading, failed, load) : null,
  };
}

function standIn(loading: boolean, failed: boolean, load: () => unknown): ReactElement | null {
  if (loading) {
    return (
      <Box role="status" aria-label="Loading" sx={{ px: 2 }}>
        <Skeleton />
      </Box>
    );
  }
  const again = (
    <Button color="inherit" onClick={load}>
      Try again
    </Button>
  );
  return failed ? (
    <Alert severity="error" action={again} sx={{ mx: 2 }}>
      These settings are kept on your company's server and can't be reached now.
    </Alert>
  ) : null;
}
