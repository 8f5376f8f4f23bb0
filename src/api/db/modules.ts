import type { Transaction } from '../../platform/database/types';

/** A member of the database namespace that may have something to do at load or tables of its own. */
interface Module {
  init?(): void;
  /** Makes the module's tables where they are missing. */
  populate?(tx: Transaction): Promise<void>;
}

/** The members of the database namespace by name. */
export const modules: Record<string, Module> = {};

/** Adds a member to the database namespace, before the database is first opened. */
export function register(key: string, module: Module): void {
  modules[key] = module;
  module.init?.();
}
