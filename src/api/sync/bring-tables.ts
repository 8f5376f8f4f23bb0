import { NO_CONNECTION } from '../network/errors';
import { perform } from './perform';

/** Brings the company's tables up to date, its clients among them. Rejects when that fails. */
export async function bringTables(): Promise<void> {
  const run = await perform(['tables']);
  if (!(await run?.brings('tables'))) throw { msg: NO_CONNECTION };
}
