/**
 * Methods that older screens and templates of companies expect on every text.
 * Our own code calls the functions of `text.ts` and the platform's own methods.
 */
import { attrEncode } from './text';

declare global {
  interface String {
    attrEncode(): string;
  }
}

const platformReplaceAll = String.prototype.replaceAll;

/**
 * Two plain texts mean what they say: "$&" in the new text is no pattern. Everything else is the
 * platform's business, because libraries hand over patterns and functions.
 */
function replaceAll(
  this: string,
  target: string | RegExp,
  replacement: string | ((found: string, ...groups: unknown[]) => string),
): string {
  const literal = typeof target === 'string' && typeof replacement === 'string';
  return platformReplaceAll.call(
    this,
    target,
    (literal ? () => replacement : replacement) as () => string,
  );
}

function install(name: string, value: (...given: never[]) => unknown): void {
  // Not enumerable, like the platform's own.
  Object.defineProperty(String.prototype, name, { value, writable: true, configurable: true });
}

install('replaceAll', replaceAll);
install('attrEncode', function (this: string): string {
  return attrEncode(String(this));
});
