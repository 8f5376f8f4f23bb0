/*
 * Reads and creates reminders through the adapter, and carries a form from its submission to a
 * message. `handleSubmit` saves by the same `create` that callers get, then either keeps an error
 * for the form or reports success.
 */
import { useState } from 'react';
import { useNotifications } from '../../hooks/useNotifications';
import type { ChangeReply, ReminderAdapter, ReminderValues } from '../types';
import useAdapter from './useAdapter';

interface Reminders extends ReminderAdapter {
  /** For the form of a reminder. False when it wasn't saved. */
  handleSubmit(
    values: ReminderValues,
    event: { preventDefault(): void },
  ): Promise<ChangeReply | false>;
  data: never[];
  ready: boolean;
  loading: boolean;
  /** For the form to show. */
  errors: string[];
}

export default function useReminders({
  onSubmit = () => {},
}: {
  onSubmit?(values: ReminderValues): void;
}): Reminders {
  const [errors, setErrors] = useState<string[]>([]);
  const { ready, loading, withAdapter } = useAdapter('reminder');
  const { onSaveHandler } = useNotifications();

  const create: Reminders['create'] = (values) => withAdapter((adapter) => adapter.create(values));

  return {
    read: (id) => withAdapter((adapter) => adapter.read(id)),
    create,
    async handleSubmit(values, event) {
      // Has to come before the first `await`, since the browser would otherwise submit the form
      // itself.
      event.preventDefault();
      // Written into the caller's own object, so `onSubmit` sees the id too.
      if (values.reminder?.id) values.id = values.reminder.id;
      const reply = await create(values);
      // An empty answer counts as not saved, but leaves `errors` as they are.
      if (!reply) return false;
      if (reply.error) {
        setErrors([`Unable to submit form because the following error occurred: ${reply.error}`]);
        return false;
      }
      onSaveHandler('Reminder successfully scheduled.');
      onSubmit(values);
      return reply;
    },
    data: [],
    ready,
    loading,
    errors,
  };
}
