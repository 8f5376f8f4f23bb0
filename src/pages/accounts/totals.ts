/** What a document comes to while people write it. The sums that are stored, the server works out. */
export interface PricedLine {
  /** The price of one. */
  amount: number;
  quantity: number;
  /** Per cent. */
  discount: number;
  /** Per cent. */
  taxRate: number;
}

interface Totals {
  subtotal: number;
  tax: number;
  total: number;
}

const halfUp = (value: number, places: number): number => {
  const scale = 10 ** places;
  return Math.round(value * scale) / scale;
};

/**
 * To the nearest, and half a cent away from zero. To the machine 49.275 is a trace less than that, but in
 * whole hundred thousandths a half is exactly one.
 */
export function toNearest(value: number, places: number): number {
  const parts = Math.round(Math.abs(value) * 100_000) / 10 ** (5 - places);
  return (Math.sign(value) * Math.round(parts)) / 10 ** places;
}

/** Half a cent mostly isn't exactly that to the machine, so a trace is added before it is rounded. */
const taxCents = (tax: number): number => halfUp(halfUp(tax, 5) + 0.00000001, 2);

/** A line after its discount, in the decimals of its currency. */
function lineNet(line: Omit<PricedLine, 'taxRate'>, decimals: number): number {
  const price = line.amount * ((100 - line.discount) / 100);
  return toNearest(halfUp(price * line.quantity, 5), decimals);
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

/**
 * The tax rate of a stored line in per cent, worked out from its tax with as many decimals as amounts
 * have. Nothing when there is no amount that was taxed.
 */
export function taxRateOf(
  line: Omit<PricedLine, 'taxRate'> & { tax: number },
  taxMode: number,
  decimals: number,
): string {
  if (taxMode === 0) return '0';
  const net = lineNet(line, decimals) - (taxMode === 1 ? line.tax : 0);
  const rate = halfUp((line.tax / net) * 100, 5);
  return Number.isFinite(rate) ? rate.toFixed(decimals) : '';
}

/** The price of one after its discount, as exact as it was written. */
export const discounted = ({ amount, discount }: Pick<PricedLine, 'amount' | 'discount'>): number =>
  Number(((amount * (100 - discount)) / 100).toPrecision(12));
