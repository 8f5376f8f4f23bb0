declare module 'locutus/php/datetime/strtotime' {
  /** Unix seconds of a date text or phrase, seen from `now`; false when it can't be read. */
  export default function strtotime(text: string, now?: number): number | false;
}

declare module 'locutus/php/strings/number_format' {
  /** Rounded to so many decimals, with "." before them and "," between thousands. */
  export default function number_format(number: number, decimals: number): string;
}
