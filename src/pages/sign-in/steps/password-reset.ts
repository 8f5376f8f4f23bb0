/*
 * Checks a new password in the browser before the server is asked to store it. A failed check and
 * a failed request both end as text in the same line of the form, which stays open for another
 * try. The markup has to be in the container before the events are registered, because the
 * listener is bound to the form found there.
 */
import { failureText } from '../../../api/network/catalogue/notices';
import { resetPassword } from '../../../api/network/sign-in-steps';
import type { Id } from '../../../core/values';
import { find } from '../../../page-kit';
import { passwordProblem, passwordTexts } from './password-rules';
import './sign-in-step.css';
import tPasswordReset from './tPasswordReset.hbs';

interface ResetOptions {
  userID: Id;
  companyID: Id;
  username: string;
  pw_length?: unknown;
  pw_complexity?: unknown;
}

/** The panel in which a worker replaces an expired password. */
export const passwordreset = {
  generateHTML: (): string => tPasswordReset(),

  /** The panel stands in the container; `done` goes on once the new password counts. */
  registerEvents(container: HTMLElement, options: ResetOptions, done: () => void): void {
    find(container, 'form').addEventListener('submit', async (event) => {
      event.preventDefault();
      const fields = [...container.querySelectorAll('input')];
      // Both values are trimmed before they are compared, so " Winter!8 " and "Winter!8" count as
      // equal.
      const [password = '', repeated = ''] = fields.map(({ value }) => value.trim());
      const line = find(container, '#password_error_msg');
      line.textContent = problemWith(password, repeated, options) ?? '';
      if (line.textContent) return;
      try {
        await resetPassword(options.userID, options.companyID, password, true);
      } catch (failure) {
        line.textContent = failureText(failure);
        return;
      }
      // Outside the `try`, so an error thrown by `done` is not shown as a failed reset.
      done();
    });
  },
};

function problemWith(
  password: string,
  repeated: string,
  { username, pw_length, pw_complexity }: ResetOptions,
): string | undefined {
  // Asked first, since a policy without a length would let an empty password through.
  if (password === '') return 'Password can not be empty.';
  if (password !== repeated) return 'Password do not match.';
  const policy = { username, complexity: pw_complexity, length: pw_length };
  const texts = { ...passwordTexts(pw_length), username: 'Password can not contain username.' };
  return passwordProblem(password, policy, texts);
}
