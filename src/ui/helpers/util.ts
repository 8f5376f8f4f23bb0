/** Leaves out what forms send for "nothing chosen"; 0 and "0" are choices. */
export const cleanArrayFieldData = <Item>(items: readonly Item[]): Item[] =>
  items.filter((item) => item !== false && item !== '');

/** The server has many ways to say "empty". */
export const cleanFalseyProperty = <Value>(value: Value): Value | '' =>
  !value || value === 'false' ? '' : value;

export const stringAsBoolean = (value: unknown): boolean =>
  value === 1 || value === '1' || value === 'true' || value === true;

/** Asks in the web view's own box and runs the action, with the further arguments, after a yes. */
export async function confirmAsync<Arguments extends unknown[], Result>(
  message?: string | null,
  action?: (...further: Arguments) => Result | Promise<Result>,
  ...further: Arguments
): Promise<Result | undefined> {
  const agreed = window.confirm(message ?? 'Are you sure you want to perform this action?');
  return agreed ? action?.(...further) : undefined;
}

/** For an action that answers at once. Its promise waits just the same. */
export const confirmSync = confirmAsync;
