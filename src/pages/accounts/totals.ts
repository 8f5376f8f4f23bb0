/** What a document comes to while people write it. The sums that are stored, the server works out. */
import { rounded } from '../../core/numbers';

export interface PricedLine {
  /** The price of one. */
  amount: number;
  quantity: number;
  /** Per cent. */
  discount: number;
  /** Per cent. */
  taxRate: number;
}

export interface Totals {
  subtotal: number;
  tax: number;
  total: number;
}

const halfUp = (value: number, places: number): number => {
  const scale = 10 ** places;
  return Math.round(value * scale) / scale;
};

/** Half a cent mostly isn't exactly that to the machine, so a trace is added before it is rounded. */
const taxCents = (tax: number): number => halfUp(halfUp(tax, 5) + 0.00000001, 2);

/** A line after its discount, in the decimals of its currency. */
export function lineNet(line: Omit<PricedLine, 'taxRate'>, decimals: number): number {
  const price = line.amount * ((100 - line.discount) / 100);
  return rounded(halfUp(price * line.quantity, 5), decimals);
}

type Share = Pick<Totals, 'subtotal' | 'tax'>;

/** By tax mode: what a line adds to the sums. */
const shares: Record<number, (net: number, rate: number) => Share> = {
  0: (net) => ({ subtotal: net, tax: 0 }),
  1(net, rate) {
    const tax = taxCents(rate === 0 ? 0 : net / (1 + 100 / rate));
    return { subtotal: net - tax, tax };
  },
  2: (net, rate) => ({ subtotal: net, tax: taxCents(net * (rate / 100)) }),
};

export function totalsOf(lines: Iterable<PricedLine>, taxMode: number, decimals: number): Totals {
  const share = shares[taxMode];
  let subtotal = 0;
  let tax = 0;
  if (share) {
    for (const line of lines) {
      const added = share(lineNet(line, decimals), line.taxRate);
      subtotal += added.subtotal;
      tax += added.tax;
    }
  }
  return { subtotal, tax, total: subtotal + tax };
}
