import type { SignedIn } from '../../../api/network/sign-in';
import { stepTaken } from '../../../api/network/steps-left';
import { isAsked } from '../../../core/values';
import { auth } from './auth';

/** Whether the company wants to see a code, which it forgoes on devices that it trusts. */
export async function needsCode(reply: SignedIn): Promise<boolean> {
  if (!isAsked(reply.two_fa_required)) return false;
  const token = await auth.getToken(reply.userID);
  const answer = token && (await auth.checkToken(token));
  if (answer && isAsked(answer.success)) {
    await stepTaken('two_fa_required', reply.userID);
    return false;
  }
  const status = reply.two_fa_details?.status;
  auth.setEmail(status ? (status.email ?? '') : '{{HIDDEN}}');
  auth.setMobile(status ? (status.phone_number ?? '') : '{{HIDDEN}}');
  return true;
}
