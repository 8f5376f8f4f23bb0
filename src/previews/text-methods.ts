/*
 * Adds `splitCapitals` to strings on import; a leading capital gets no space, and "ABC" becomes "A
 * B C".
 */
import '../core/text-methods';

declare global {
  interface String {
    /** "JobList" becomes "Job List". */
    splitCapitals(): string;
  }
}

Object.defineProperty(String.prototype, 'splitCapitals', {
  value(this: string) {
    return this.replace(/(?!^)[A-Z]/g, ' $&');
  },
});
