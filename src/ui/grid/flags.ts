import type { CellParams } from './types';

/** How the server stores a flag that is set. */
export const isYes = (value: unknown): boolean => value === 1 || value === '1' || value === true;

export const booleanAsString = ({ value }: CellParams): string => (isYes(value) ? 'Yes' : 'No');
export const exportBoolean = (value: unknown): string => String(isYes(value));
