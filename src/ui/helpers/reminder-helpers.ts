/** What a reminder is attached to. */
export const types = {
  TYPE_MODULE: 1,
  TYPE_SUBMITTED_FORM: 2,
  TYPE_CUSTOMER_CRM: 3,
  TYPE_TASK: 4,
  TYPE_JOB: 5,
  TYPE_RESOURCE: 6,
  TYPE_INVOICE: 7,
  TYPE_ASSET: 8,
} as const;

/** How a reminder reaches people. */
export const methods = {
  REMINDER_METHOD_EMAIL: 0x1,
  REMINDER_METHOD_NOTIFICATION: 0x2,
  REMINDER_METHOD_SMS: 0x4,
  REMINDER_METHOD_LETTER: 0x10,
  REMINDER_METHOD_TASK: 0x20,
} as const;
