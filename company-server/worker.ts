import type { User } from './sample/users.ts';
import type { Fields, SampleCompany } from './types.ts';

/** Who sends the command. */
export const workerOf = (fields: Fields, { data }: Pick<SampleCompany, 'data'>): User =>
  data.users.find(({ username }) => username === fields.username) ?? (data.users[0] as User);
