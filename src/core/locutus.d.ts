declare module 'locutus/php/datetime/strtotime' {
  /** Unix seconds of a date text or phrase, seen from `now`; false when it can't be read. */
  export default function strtotime(text: string, now?: number): number | false;
}
