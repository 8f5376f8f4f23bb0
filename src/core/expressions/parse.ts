/*
 * Turns text into a tree of expressions by recursive descent and works nothing out; whoever walks
 * the tree decides which kinds it accepts. Control runs from statement to expression, chain,
 * operand and simple, from the loosest binding to the tightest. They share one position in the
 * token list, and each leaves it at the first token that isn't its own. Whoever starts the parser
 * must therefore check what follows, as `parseExpression` does with `expectEnd`.
 */
import { type Token, tokensOf } from './tokens';

/**
 * `-value.length > 3` becomes a chain whose first is a sign of a member of a name, and whose rest
 * is `>` with the number 3.
 */
export type Expression =
  | { kind: 'number'; value: number }
  | { kind: 'text'; value: string }
  | { kind: 'pattern'; source: string; flags: string }
  | { kind: 'name'; name: string }
  /** `[]` stands for a field without a value. */
  | { kind: 'nothing' }
  | { kind: 'sign'; sign: string; of: Expression }
  /** Operators of one rank, to be worked off from the left. */
  | { kind: 'chain'; first: Expression; rest: { operator: string; operand: Expression }[] }
  | { kind: 'choice'; test: Expression; yes: Expression; no: Expression }
  | { kind: 'member'; of: Expression; name: string }
  | { kind: 'item'; of: Expression; at: Expression }
  | { kind: 'call'; of: Expression; given: Expression[] }
  | { kind: 'function'; names: string[]; result: Expression };

interface Statement {
  /** The name that takes the value: `value = 2 * 3`. */
  assigns?: string;
  expression: Expression;
}

/** Reads one expression that a company wrote into a form. Throws when it can't be read. */
export function parseExpression(text: string): Expression {
  const parser = new Parser(text);
  const expression = parser.expression();
  parser.expectEnd();
  return expression;
}

/** The same for statements with semicolons between them. */
export function parseStatements(text: string): Statement[] {
  const parser = new Parser(text);
  const statements: Statement[] = [];
  while (!parser.isAtEnd) {
    if (parser.skip(';')) continue;
    statements.push(parser.statement());
    // Without this, `2 3` would pass as two statements. The last one needs no semicolon, and empty
    // ones are skipped above.
    if (!parser.isAtEnd) parser.expect(';');
  }
  return statements;
}

/** Operators by how tightly they bind, loosest first. */
const ranks = ['||', '&&', '=== !== == !=', '< > <= >=', '+ -', '* / %'];
/**
 * `||` gets 0 and `* / %` get 5.
 */
const rankOf = new Map(
  ranks.flatMap((signs, rank) => signs.split(' ').map((sign): [string, number] => [sign, rank])),
);

const letters: Record<string, string> = { n: '\n', r: '\r', t: '\t' };

class Parser {
  private readonly tokens: Token[];
  private at = 0;

  constructor(text: string) {
    this.tokens = tokensOf(text);
  }

  get isAtEnd(): boolean {
    return this.token().kind === 'end';
  }

  expectEnd(): void {
    if (!this.isAtEnd) this.refuse();
  }

  skip(sign: string): boolean {
    // Takes the token only if it matches. Texts keep their quotes in `written`, so a quoted "(" is
    // not taken for a parenthesis.
    return this.isNext(sign) && this.next() === sign;
  }

  expect(sign: string): void {
    if (!this.skip(sign)) this.refuse();
  }

  statement(): Statement {
    if (this.token().kind !== 'name' || !this.isNext('=', 1)) {
      return { expression: this.expression() };
    }
    const assigns = this.next();
    this.expect('=');
    return { assigns, expression: this.expression() };
  }

  expression(): Expression {
    const test = this.chain(0);
    if (!this.skip('?')) return test;
    const yes = this.expression();
    this.expect(':');
    return { kind: 'choice', test, yes, no: this.expression() };
  }

  /** Operands with operators of this rank or tighter ones between them. */
  private chain(loosest: number): Expression {
    // In `1 + 2 * 3 - 4`, `+` has rank 4, so its operand is read by `chain(5)`, which takes `2 *
    // 3` and stops at `-`. That has rank 4 again and joins the same `rest`: first 1, then `+ (2 *
    // 3)`, then `- 4`. In `2 * 3 + 1` the finished product becomes the first operand of a new,
    // looser chain.
    let first = this.operand();
    for (;;) {
      const rank = this.rank();
      if (rank < loosest) return first;
      const rest = [];
      while (this.rank() === rank) {
        rest.push({ operator: this.next(), operand: this.chain(rank + 1) });
      }
      first = { kind: 'chain', first, rest };
    }
  }

  private operand(): Expression {
    if (this.isNext('+') || this.isNext('-') || this.isNext('!')) {
      // A sign takes in the members and calls after its operand but no operator: `-value.length +
      // 1` negates the length alone.
      return { kind: 'sign', sign: this.next(), of: this.operand() };
    }
    let value = this.simple();
    for (;;) {
      if (this.skip('.')) value = { kind: 'member', of: value, name: this.name() };
      else if (this.skip('(')) {
        value = { kind: 'call', of: value, given: this.listed(() => this.expression()) };
      } else if (this.skip('[')) {
        value = { kind: 'item', of: value, at: this.expression() };
        this.expect(']');
      } else return value;
    }
  }

  private simple(): Expression {
    // This comes first, since an arrow function begins with a name or a parenthesis, just as
    // simpler expressions do.
    if (this.beginsArrow()) return this.arrow();
    const { kind, written } = this.token();
    if (written === 'function') return this.writtenOut();
    if (kind === 'number') return { kind, value: Number(this.next()) };
    if (kind === 'text') return { kind, value: textOf(this.next()) };
    if (kind === 'name') return { kind, name: this.next() };
    if (kind === 'pattern') {
      // The first group is greedy, so the last slash ends the source: `/\//g` gives `\/` and the
      // flag `g`.
      const [, source = '', flags = ''] = /^\/(.*)\/(\w*)$/.exec(this.next()) ?? [];
      return { kind, source, flags };
    }
    // A bracket after a value is taken in `operand`, so one that begins an expression can only be
    // the empty pair.
    if (this.skip('[')) {
      this.expect(']');
      return { kind: 'nothing' };
    }
    this.expect('(');
    const inner = this.expression();
    this.expect(')');
    return inner;
  }

  /** `letter => …` or `(all, first) => …` */
  private beginsArrow(): boolean {
    if (!this.isNext('(')) return this.token().kind === 'name' && this.isNext('=>', 1);
    // Looks ahead without taking anything. For `(all, first) =>` it stops at 4, the closing
    // parenthesis, and finds the arrow at 5; `(value) * 2` has none there and is read as a plain
    // parenthesis.
    let ahead = 1;
    while (this.token(ahead).kind === 'name' || this.isNext(',', ahead)) ahead += 1;
    return this.isNext(')', ahead) && this.isNext('=>', ahead + 1);
  }

  private arrow(): Expression {
    const names = this.skip('(') ? this.listed(() => this.name()) : [this.name()];
    this.expect('=>');
    return { kind: 'function', names, result: this.expression() };
  }

  /** `function (letter) { return …; }` */
  private writtenOut(): Expression {
    this.next();
    this.expect('(');
    const names = this.listed(() => this.name());
    this.expect('{');
    this.expect('return');
    const result = this.expression();
    this.skip(';');
    this.expect('}');
    return { kind: 'function', names, result };
  }

  /** Items up to the closing parenthesis. */
  private listed<Item>(item: () => Item): Item[] {
    // The opening parenthesis must already be taken. `()` gives an empty list; after a comma
    // another item must follow, so `(a,)` is refused.
    const items: Item[] = [];
    while (!this.skip(')')) {
      if (items.length > 0) this.expect(',');
      items.push(item());
    }
    return items;
  }

  private name(): string {
    return this.token().kind === 'name' ? this.next() : this.refuse();
  }

  private token(ahead = 0): Token {
    // Looking past the end gives the last token again, so look-ahead needs no check of its own.
    return (this.tokens[this.at + ahead] ?? this.tokens.at(-1)) as Token;
  }

  private isNext(sign: string, ahead = 0): boolean {
    return this.token(ahead).written === sign;
  }

  private rank(): number {
    // -1 is below every rank, so whatever is no operator ends a chain.
    return rankOf.get(this.token().written) ?? -1;
  }

  private next(): string {
    const { written } = this.token();
    // The position moves nowhere else and never goes back.
    this.at += 1;
    return written;
  }

  private refuse(): never {
    throw new SyntaxError(
      this.isAtEnd ? 'Something is missing at the end' : `Unexpected ${this.token().written}`,
    );
  }
}

/** `'it\'s'` without its quotes. */
function textOf(written: string): string {
  const escapes = /\\(?:u([\da-f]{4})|x([\da-f]{2})|(.))/gi;
  return written.slice(1, -1).replace(escapes, (_, long, short, other) => {
    const code = long ?? short;
    return code ? String.fromCharCode(Number.parseInt(code, 16)) : (letters[other] ?? other);
  });
}
