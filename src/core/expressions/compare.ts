/*
 * Decides whether a written comparison holds for a record by walking its parsed tree. `holdsFor`
 * keeps the tree of each text it could parse, and `resultOf` works it out anew against the record
 * given, calling itself for inner expressions. Only the final value is turned into true or false,
 * so a comparison may end in a text or a number.
 */
import { type Expression, parseExpression } from './parse';
import { operate, type Value } from './values';

type Valued = Value | object;

const constants = new Map<string, Value>([
  ['true', true],
  ['false', false],
  ['null', null],
  ['undefined', undefined],
]);

/** Templates ask the same of every row. */
const read = new Map<string, Expression>();

/** Whether a comparison such as `this.status == 2 && this.open` holds for a record. */
export function holdsFor(record: unknown, comparison: string): boolean {
  let expression = read.get(comparison);
  if (!expression) {
    expression = parseExpression(comparison);
    read.set(comparison, expression);
  }
  return Boolean(resultOf(expression, record as Valued));
}

function resultOf(expression: Expression, record: Valued): Valued {
  const value = (inner: Expression): Valued => resultOf(inner, record);
  switch (expression.kind) {
    case 'number':
    case 'text':
      return expression.value;
    case 'name':
      if (expression.name === 'this') return record;
      // `has` is asked because the constant `undefined` has undefined as its value. A constant
      // wins over a member of the same name, which `this.` still reaches.
      return constants.has(expression.name)
        ? constants.get(expression.name)
        : memberOf(record, expression.name);
    case 'member':
      return memberOf(value(expression.of), expression.name);
    case 'sign':
      return expression.sign === '!'
        ? !value(expression.of)
        : operate('*', value(expression.of) as Value, `${expression.sign}1`);
    case 'chain':
      return expression.rest.reduce((left, { operator, operand }) => {
        // Once the left side decides, the right one isn't worked out, so a call there throws only
        // when it is reached.
        if (operator === '&&') return left && value(operand);
        if (operator === '||') return left || value(operand);
        return operate(operator, left as Value, value(operand) as Value);
      }, value(expression.first));
    case 'choice':
      return value(value(expression.test) ? expression.yes : expression.no);
    default:
      throw new SyntaxError(`No comparison has a ${expression.kind}`);
  }
}

/** Its own members only; whatever has none has no such member either. */
const memberOf = (holder: Valued, name: string): Valued =>
  holder != null && Object.hasOwn(holder as object, name)
    ? (holder as Record<string, Valued>)[name]
    : undefined;
