import type { Id } from '../../core/values';
import { digest } from '../../platform/digest';

/**
 * What the device keeps, and may send, in place of a worker's password. The company server makes
 * the same one, so its form can't change.
 */
export const rememberHash = (userID: Id, companyID: Id, password: string): Promise<string> =>
  digest('sha256', `${userID}_${companyID}_${password}`);
