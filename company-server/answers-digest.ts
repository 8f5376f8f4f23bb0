import { createHash } from 'node:crypto';

/** SHA-256 of answers as devices write them: compact JSON in plain ASCII. */
export const digestOf = (answers: unknown): string =>
  createHash('sha256').update(asText(answers)).digest('hex');

const asText = (answers: unknown): string =>
  JSON.stringify(answers ?? {}).replace(
    /[\x7f-\uffff]/g,
    (character) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );
