/*
 * Saves reminders and reads them back for a form. On the way out saveFields gathers the common
 * fields and adds those of the mode, the template and the repetition; on the way in toValues
 * spreads one stored record over the form's separate message, letter and task fields. The names
 * differ between the two directions, so a new field has to be handled in both.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { dateOf } from '../../helpers/dates';
import { types } from '../../helpers/reminder-helpers';
import { stringAsBoolean } from '../../helpers/util';
import type { Fields } from '../../host-page';
import { accepted, ask } from '../../network/answers';
import { createGlobalPayload, createPayload } from '../../network/payloads';
import type {
  Id,
  ReminderAdapter,
  ReminderSchedule,
  ReminderValues,
  StoredReminder,
} from '../types';

const PATH = '/tool/reminder/edit/';

export default {
  create: (values) => ask(PATH, createPayload('reminder', 'save', saveFields(values))),

  async read(id) {
    const command = createGlobalPayload('reminder', 'read', { id });
    // Offline the reply is false and is returned as it is. A reply without data gives the values
    // of an empty record.
    const reply = accepted(await ask<{ data?: Fields }>(PATH, command));
    return reply && toValues(reply.data ?? {});
  },
} satisfies ReminderAdapter;

/** Now, when nobody has chosen a moment. */
const chosen = (date: ReminderSchedule['dueDate'] | ''): Dayjs => dayjs(date || undefined);
const dayText = (date: Dayjs): string => date.format('YYYY-MM-DD');

/**
 * Later spreads replace earlier keys. In mode task the task's own title and description take the
 * place of subject and message, so 'Check pump' travels and not 'no'.
 */
function saveFields(values: ReminderValues): Fields {
  const { mode, reminder = {}, saveTemplate, templateName } = values;
  return {
    title: values.subject,
    description: values.message,
    dueDate: dayText(chosen(reminder.dueDate)),
    dueTime: chosen(reminder.dueTime).format('HH:mm'),
    mode: [mode],
    rType: values.type,
    id1: values.id1,
    id2: values.id2,
    id3: values.id3,
    id4: values.id4,
    id: values.id || undefined,
    ...(mode && Object.hasOwn(modeFields, mode) && modeFields[mode]?.(values)),
    ...(saveTemplate ? { saveTemplate, templateName } : {}),
    ...(reminder.recurring ? repeatFields(reminder) : {}),
  };
}

/**
 * Looked up with Object.hasOwn, so a mode such as 'constructor' finds no inherited function and
 * adds no fields; the mode itself is still sent.
 */
const modeFields: Record<string, ((values: ReminderValues) => Fields) | undefined> = {
  email: ({ to }) => ({ emailAddress: to }),
  sms: ({ to }) => ({ mobileNumber: to }),
  task: ({ title, description, taskType, assignedto }) => ({
    title,
    description,
    taskTitle: title,
    taskType,
    assignedTo: assignedto,
  }),
  letter: ({ showLetterHead, content, mailto, filename }) => ({
    letterHead: showLetterHead,
    letterContent: content,
    send: { Contact: mailto },
    letterFile: filename,
  }),
};

/**
 * A missing recurringNumberDate has to stay undefined, because dayjs(undefined) would send today's
 * date.
 */
const repeatFields = (schedule: ReminderSchedule): Fields => ({
  recurring: true,
  recurringAmount: schedule.recurringAmount,
  recurringUnit: schedule.recurringUnit,
  recurringType: schedule.recurringType,
  recurringNumberAmount: schedule.recurringNumberAmount,
  recurringNumberDate: schedule.recurringNumberDate
    ? dayText(dayjs(schedule.recurringNumberDate))
    : undefined,
});

interface StoredFields extends Fields {
  contacts?: Fields;
  vars?: Fields;
}

function toValues(stored: StoredFields): StoredReminder {
  // Replaces only null and undefined; the cast converts nothing, so a number stays a number.
  const text = (value: unknown): string => (value as string | null | undefined) ?? '';
  const { title, content, recurringNumber, recurringType } = stored;
  const contacts = stored.contacts ?? {};
  // Number() is needed because the stored type can be text, such as '3'.
  const isOfClient = Number(stored.type) === types.TYPE_CUSTOMER_CRM;
  const due = stored.dueDate ? dateOf(stored.dueDate) : '';
  // The stored record comes first so that the converted fields win over its raw ones.
  // recurringNumber is an amount for recurringType '2' and a date for '1': '2' with '6' gives the
  // amount '6' and the present moment as date.
  return {
    ...(stored as Pick<StoredReminder, 'type' | 'recurringAmount' | 'recurringUnit'>),
    toEmail: text(contacts.email),
    toMobile: text(contacts.mobile),
    letterSubject: text(stored.subject),
    letterMessage: text(stored.message),
    letterContent: text(contacts.letter),
    letterFilename: text(contacts.letterFile),
    letterShowLetterHead: stored.vars?.letterHead === 'true',
    letterEmailTo: text(contacts.letterUser),
    taskAssignedTo: text(contacts.assignedTo),
    taskTitle: text(contacts.taskTitle),
    taskType: text(contacts.taskType),
    taskDescription: text(content),
    message: text(content),
    subject: text(title),
    clientID: isOfClient ? (stored.id1 as Id) : undefined,
    contactID: isOfClient ? (stored.id2 as Id) : undefined,
    title: text(title),
    description: content as string | undefined,
    dueDate: due,
    dueTime: due,
    recurring: stringAsBoolean(stored.recurring),
    recurringNumberAmount: recurringType === '2' ? recurringNumber : '',
    recurringNumberDate:
      recurringType === '1' && recurringNumber ? dateOf(recurringNumber) : dayjs(),
  };
}
