import { type Expression, parseStatements } from './parse';
import { patternCost } from './pattern-cost';
import { asText, operate, plain, sequence, type Value } from './values';

type Names = ReadonlyMap<string, Value>;
type Call = Extract<Expression, { kind: 'call' }>;

/** Letters written and places tried by one format; a phone does them in a fraction of a second. */
const MOST_STEPS = 2_000_000;

/**
 * What a field's format, such as `value.trim().toUpperCase()`, makes of the entered text. Companies
 * wrote formats for a script engine; here they reach the entered text and nothing else. A format that
 * can't be worked out leaves the text as it was.
 */
export function formatText(format: string, entered: string): string {
  try {
    return new TextFormat().run(format, entered);
  } catch {
    return entered;
  }
}

/** Formats add no more to what was typed. To look for it in all parts of a long text would take too long. */
const MOST_LETTERS = 50;

/** Something typed of which the format makes this text, such as "5" for "5 m", if there is any. */
export function typedFor(format: string, made: string): string | undefined {
  // All parts share the steps of one.
  const work = new TextFormat();
  const makesIt = (part: string): boolean => {
    try {
      return work.run(format, part).toLowerCase() === made.toLowerCase();
    } catch {
      return false;
    }
  };
  if (makesIt(made)) return made;
  for (let added = 1; added <= Math.min(made.length, MOST_LETTERS); added += 1) {
    for (let start = 0; start <= added; start += 1) {
      const part = made.slice(start, start + made.length - added);
      if (part === part.trim() && makesIt(part)) return part;
    }
  }
  return undefined;
}

const known: [string, Value][] = [
  ['true', true],
  ['false', false],
  ['null', null],
  ['undefined', undefined],
  ['String', (value) => asText(value)],
  ['Number', (value) => Number(plain(value))],
  ['parseFloat', (value) => Number.parseFloat(asText(value))],
  ['parseInt', (value) => Number.parseInt(asText(value), 10)],
  ['isNaN', (value) => Number.isNaN(Number(plain(value)))],
  ['Math.abs', (value) => Math.abs(Number(plain(value)))],
  ['Math.ceil', (value) => Math.ceil(Number(plain(value)))],
  ['Math.floor', (value) => Math.floor(Number(plain(value)))],
  ['Math.round', (value) => Math.round(Number(plain(value)))],
];

/** The platform's own, which take single values here and give nothing longer than they got. */
const textMethods = new Set(
  'charAt endsWith includes indexOf lastIndexOf slice startsWith substr substring toLowerCase toString toUpperCase trim trimEnd trimStart'.split(
    ' ',
  ),
);
const numberMethods = new Set(['toFixed', 'toLocaleString', 'toPrecision', 'toString']);

class TextFormat {
  private steps = 0;

  run(format: string, entered: string): string {
    const names = new Map([...known, ['value', entered]]);
    let result: Value;
    for (const { assigns, expression } of parseStatements(format)) {
      result = this.evaluate(expression, names);
      if (assigns) names.set(assigns, result);
    }
    return asText(result);
  }

  /** Called before the work is done, so that nothing huge is begun. */
  private spend(steps: number): void {
    this.steps += steps;
    if (!(this.steps <= MOST_STEPS)) throw new RangeError('Too much work');
  }

  private evaluate(expression: Expression, names: Names): Value {
    const value = this.valueOf(expression, names);
    this.spend(typeof value === 'string' ? value.length + 1 : 1);
    return value;
  }

  private valueOf(expression: Expression, names: Names): Value {
    const value = (inner: Expression): Value => this.evaluate(inner, names);
    switch (expression.kind) {
      case 'number':
      case 'text':
        return expression.value;
      case 'pattern':
        return new RegExp(expression.source, expression.flags);
      case 'name':
        if (names.has(expression.name)) return names.get(expression.name);
        break;
      case 'sign': {
        const operand = value(expression.of);
        return expression.sign === '!' ? !operand : operate('*', operand, `${expression.sign}1`);
      }
      case 'chain':
        return expression.rest.reduce<Value>((left, { operator, operand }) => {
          if (operator === '&&') return left && value(operand);
          if (operator === '||') return left || value(operand);
          return operate(operator, left, value(operand));
        }, value(expression.first));
      case 'choice':
        return value(value(expression.test) ? expression.yes : expression.no);
      case 'member':
        if (expression.name === 'length') return sequence(value(expression.of)).length;
        break;
      case 'item':
        return sequence(value(expression.of))[Number(plain(value(expression.at)))];
      case 'call':
        return this.call(expression, names);
      case 'function': {
        const { names: taken, result } = expression;
        return (...given) => {
          const own = taken.map((name, at): [string, Value] => [name, given[at]]);
          return this.evaluate(result, new Map([...names, ...own]));
        };
      }
    }
    throw new TypeError(`Unknown ${expression.kind}`);
  }

  private call({ of, given }: Call, names: Names): Value {
    const values = given.map((one) => this.evaluate(one, names));
    const path = of.kind === 'member' && of.of.kind === 'name' ? `${of.of.name}.${of.name}` : '';
    const called = of.kind === 'name' ? names.get(of.name) : names.get(path);
    if (typeof called === 'function') return called(...values);
    if (of.kind !== 'member') throw new TypeError('Not a function');
    return this.method(this.evaluate(of.of, names), of.name, values);
  }

  private method(target: Value, name: string, given: Value[]): Value {
    const [first, second] = given;
    if (typeof target === 'string') {
      if (textMethods.has(name)) {
        return Reflect.apply(Reflect.get(String.prototype, name), target, given.map(plain));
      }
      switch (name) {
        case 'concat':
          return target + given.map(asText).join('');
        case 'padStart':
        case 'padEnd':
          this.spend(Number(first));
          return target[name](Number(first), asText(second ?? ' '));
        case 'match':
          return first instanceof RegExp ? target.match(this.sought(first, target)) : undefined;
        case 'replace':
        case 'replaceAll':
          return this.replace(target, name, first, second);
        case 'split':
          return target.split(this.sought(first, target));
      }
    }
    if (typeof target === 'number' && Number.isFinite(target) && numberMethods.has(name)) {
      const values = given.map(plain);
      // Alike on all phones: in some languages 12.5 would become "12,5", which sums take for 125.
      if (name === 'toLocaleString') values[0] ??= 'en';
      return Reflect.apply(Reflect.get(Number.prototype, name), target, values);
    }
    if (target instanceof RegExp && name === 'test') {
      const text = asText(first);
      return text.search(this.sought(target, text)) >= 0;
    }
    if (Array.isArray(target)) {
      if (name === 'map' && typeof first === 'function') return target.map((item) => first(item));
      if (name === 'reverse') return target.reverse();
      if (name === 'join') {
        const between = asText(first ?? ',');
        this.spend(between.length * target.length);
        return target.map(asText).join(between);
      }
    }
    throw new TypeError(`No ${name} here`);
  }

  private replace(text: string, method: 'replace' | 'replaceAll', what: Value, by: Value): string {
    const replacement = (...found: Value[]): string => {
      const piece = typeof by === 'function' ? asText(by(...found)) : filledIn(asText(by), found);
      this.spend(piece.length + 1);
      return piece;
    };
    return text[method](this.sought(what, text), replacement);
  }

  private sought(what: Value, text: string): string | RegExp {
    if (!(what instanceof RegExp)) return asText(what);
    this.spend(patternCost(what, text));
    return what;
  }
}

/** `$1`, `$&` and `$$` of a replacement; `found` is the whole and then its groups. */
function filledIn(replacement: string, found: Value[]): string {
  const groups = found.slice(
    0,
    found.findIndex((part) => typeof part === 'number'),
  );
  return replacement.replace(/\$([$&]|[1-9])/g, (sign, which: string) => {
    if (which === '$') return '$';
    const group = which === '&' ? 0 : Number(which);
    return group < groups.length ? String(groups[group] ?? '') : sign;
  });
}
