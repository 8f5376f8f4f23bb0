import { quoteIdentifier } from '../quote-identifier';
import { tables } from './tables';

type Name = 'client' | 'contact' | 'location';

/** The signed-in company's table as a statement's source, under its short name. */
export const aliased = (name: Name): string => `${quoteIdentifier(tables[name]())} AS "${name}"`;
