import { hostPage } from '../host-page';
import type { AdapterOf } from './types';
import { units } from './units';

export const ENVIRONMENT_APP = 'app';

/** Where the records of this page come from: the company server unless the page says otherwise. */
let environment = 'network';

/** Counts for adapters asked for from now on. */
export function setEnvironment(name: string): void {
  environment = name;
}

/** The records of a type aren't to be had in this environment. */
export class NoAdapterError extends Error {}

/** The adapter that the page has registered for a record type, else the package's own. */
export async function loadAdapter<Type extends string>(type: Type): Promise<AdapterOf<Type>> {
  const adapter =
    hostPage.qlv?.adapters?.[type]?.[environment] ?? (await units[environment]?.[type]?.());
  if (!adapter) throw new NoAdapterError(`There is no adapter for "${type}" in "${environment}".`);
  return adapter as AdapterOf<Type>;
}
