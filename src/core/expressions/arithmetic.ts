import { type Expression, parseExpression, parseStatements } from './parse';

const operations: Record<string, (left: number, right: number) => number> = {
  '+': (left, right) => left + right,
  '-': (left, right) => left - right,
  '*': (left, right) => left * right,
  '/': (left, right) => left / right,
};

/**
 * Works out numbers with + - * / and parentheses, the formulas of calculations. An empty text is not
 * a number; whatever else is no such sum throws.
 */
export function calculate(sum: string): number {
  return sum.trim() === '' ? Number.NaN : numberOf(parseExpression(sum));
}

/**
 * What a rule's formula leaves in `value`: the number last assigned to it, or an empty text. In the
 * formula `[]` stands for a field without a value: alone it is an empty text, in a sum not a number.
 */
export function assignedValue(formula: string): number | '' {
  let value: number | '' = '';
  for (const { assigns, expression } of parseStatements(formula)) {
    const result = expression.kind === 'nothing' ? '' : numberOf(expression, Number.NaN);
    if (assigns === 'value') value = result;
    else if (assigns) throw new SyntaxError(`Unexpected ${assigns}`);
  }
  return value;
}

/** @param nothing what a field without a value counts; left out, there may be none. */
function numberOf(expression: Expression, nothing?: number): number {
  if (expression.kind === 'number') return expression.value;
  if (expression.kind === 'nothing' && nothing !== undefined) return nothing;
  if (expression.kind === 'sign' && expression.sign !== '!') {
    const number = numberOf(expression.of, nothing);
    return expression.sign === '-' ? -number : number;
  }
  if (expression.kind === 'chain') {
    return expression.rest.reduce(
      (left, { operator, operand }) => {
        const operation = operations[operator];
        if (!operation) throw new SyntaxError(`Unexpected ${operator}`);
        return operation(left, numberOf(operand, nothing));
      },
      numberOf(expression.first, nothing),
    );
  }
  throw new SyntaxError('Only numbers can be calculated');
}
