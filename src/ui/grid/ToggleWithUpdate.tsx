/*
 * Shows a new setting before it is saved: a click flips the local state, then waits for
 * updateFunction, and a rejection restores the old state. Messages go to the caller's callbacks,
 * or to useNotifications without them.
 */
import Switch from '@mui/material/Switch';
import { type ReactElement, useEffect, useState } from 'react';
import { useNotifications } from '../hooks/useNotifications';

interface ToggleWithUpdateProps {
  /** Of the record whose setting it is. */
  id: unknown;
  initialValue: unknown;
  updateFunction(id: unknown, value: 0 | 1): unknown;
  /** What people call the setting. */
  name: string;
  onSuccess?(message: string): void;
  onError?(message: string): void;
}

/**
 * Text counts by its leading integer: '1' and '01' are on, '2' and 'true' are off.
 */
const isOn = (value: unknown): boolean =>
  typeof value === 'boolean' ? value : Number.parseInt(String(value), 10) === 1;

/** A switch that is saved at once, and goes back when that fails. */
export function ToggleWithUpdate({
  id,
  initialValue,
  updateFunction,
  name,
  onSuccess,
  onError,
}: ToggleWithUpdateProps): ReactElement {
  const [on, setOn] = useState(() => isOn(initialValue));
  const { onSaveHandler, onErrorHandler } = useNotifications();
  // A later initialValue replaces whatever the switch shows.
  useEffect(() => setOn(isOn(initialValue)), [initialValue]);

  const toggle = async (): Promise<void> => {
    // Here on keeps the value from before the click, even after setOn, so an enabled switch sends
    // 0 and reports 'disabled'.
    setOn(!on);
    try {
      await updateFunction(id, on ? 0 : 1);
    } catch (error) {
      setOn(on);
      console.error(name, id, error);
      (onError ?? onErrorHandler)(`There was an eror updating ${name}`);
      return;
    }
    (onSuccess ?? onSaveHandler)(`${name} ${on ? 'disabled' : 'enabled'}`);
  };

  return (
    <Switch
      color="primary"
      checked={on}
      onChange={toggle}
      slotProps={{ input: { 'aria-label': name } }}
    />
  );
}
