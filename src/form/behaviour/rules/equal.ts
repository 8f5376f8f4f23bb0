const plain = (value: unknown): unknown => (typeof value === 'boolean' ? Number(value) : value);

/** Whether two values are the same to people: 1 is "1" and " 1 ", and an empty text is 0. */
export function isEqual(one: unknown, other: unknown): boolean {
  const [left, right] = [plain(one), plain(other)];
  if (typeof left === 'number' && typeof right === 'string') return left === Number(right);
  if (typeof left === 'string' && typeof right === 'number') return Number(left) === right;
  return left === right;
}
