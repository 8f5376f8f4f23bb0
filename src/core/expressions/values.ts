/** What an expression of a text format can come to. */
export type Value = string | number | boolean | null | undefined | RegExp | Value[] | Callable;
type Callable = (...given: Value[]) => Value;
type Plain = string | number | boolean | null | undefined;

/** Refuses lists, patterns and functions where a single value is meant. */
export function plain(value: Value): Plain {
  if (typeof value === 'object' && value !== null) throw new TypeError('Not a single value');
  if (typeof value === 'function') throw new TypeError('Not a single value');
  return value;
}

/** Nobody wants to read "NaN" or "undefined" in an answer. */
export function asText(value: Value): string {
  const single = plain(value);
  if (single === undefined || single === null || Number.isNaN(single)) {
    throw new TypeError('Not a text');
  }
  return String(single);
}

/** What has a length and can be counted through. */
export function sequence(value: Value): string | Value[] {
  if (typeof value === 'string' || Array.isArray(value)) return value;
  throw new TypeError('Neither a text nor a list');
}

function isSame(left: Plain, right: Plain): boolean {
  const comparable = typeof left !== typeof right && left != null && right != null;
  return comparable ? Number(left) === Number(right) : (left ?? null) === (right ?? null);
}

type Operator = (left: Plain, right: Plain) => Value;
const withNumbers =
  (operation: (left: number, right: number) => number): Operator =>
  (left, right) =>
    operation(Number(left), Number(right));

/** As the script language has them; texts compare as texts, other values as numbers. */
const operators: Record<string, Operator> = {
  '+': (left, right) =>
    typeof left === 'string' || typeof right === 'string'
      ? asText(left) + asText(right)
      : Number(left) + Number(right),
  '-': withNumbers((left, right) => left - right),
  '*': withNumbers((left, right) => left * right),
  '/': withNumbers((left, right) => left / right),
  '%': withNumbers((left, right) => left % right),
  '<': (left, right) => (left as number) < (right as number),
  '>': (left, right) => (left as number) > (right as number),
  '<=': (left, right) => (left as number) <= (right as number),
  '>=': (left, right) => (left as number) >= (right as number),
  '==': isSame,
  '!=': (left, right) => !isSame(left, right),
  '===': (left, right) => left === right,
  '!==': (left, right) => left !== right,
};

export function operate(operator: string, left: Value, right: Value): Value {
  return operators[operator]?.(plain(left), plain(right));
}
