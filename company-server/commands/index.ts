import type { Family } from '../types.ts';
import { auth } from './auth.ts';

/** Every command that the sample company answers, by `type`. */
export const families: Record<string, Family> = { auth };
