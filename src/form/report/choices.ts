/** Stands for every option that somebody has added. */
const OTHER = '__OTHER__';

/** What has been chosen, by its keys; a text counts as its characters. */
export const entriesIn = (answer: unknown): [key: string, text: unknown][] =>
  Object.entries(answer ?? {}).filter(([key]) => key !== 'other');

/** Whether one of these texts has been chosen. `as` says how texts are compared. */
export function chosenAmong(
  answer: unknown,
  wanted: readonly unknown[],
  as: (text: string) => string = String,
): boolean {
  const texts = new Set(wanted.map((text) => as(String(text))));
  const takesAdded = texts.has(as(OTHER));
  return entriesIn(answer).some(
    ([key, text]) => texts.has(as(String(text))) || (takesAdded && key.includes('_')),
  );
}
