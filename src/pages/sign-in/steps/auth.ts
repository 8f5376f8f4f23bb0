import { log_error } from '../../../api/base/log-error';
import { auth as tokens } from '../../../api/db/auth';
import { failureText } from '../../../api/network/catalogue/notices';
import {
  type CodeMethod,
  checkDeviceToken,
  requestCode,
  verifyCode,
} from '../../../api/network/sign-in-steps';
import { stepTaken } from '../../../api/network/steps-left';
import type { Id } from '../../../core/values';
import { find } from '../../../page-kit';
import { CodeBoxes } from './code-boxes';
import './sign-in-step.css';
import tVerificationCode from './tVerificationCode.hbs';
import tVerificationMethod from './tVerificationMethod.hbs';
import tVerificationRequest from './tVerificationRequest.hbs';

/** Where a code can be sent, as the panels show it. */
const addresses: Record<CodeMethod, string> = { sms: '', email: '' };

const methods = {
  sms: { picture: 'SMS', lines: ['We will send an SMS to', 'the number below'] },
  email: {
    picture: 'Email',
    lines: ['We will send an email with a', 'verification code to the', 'address below:'],
  },
};

/** The panels in which a worker asks for a verification code, and the tokens that spare the next one. */
export const auth = {
  generateHTML: (): string => tVerificationRequest(),

  setEmail(address: string): void {
    addresses.email = address;
  },
  setMobile(number: string): void {
    addresses.sms = number;
  },

  /** The first panel stands in the container; the others take its place there. */
  registerEvents(container: HTMLElement, onVerified: () => void, onBack?: () => void): void {
    new VerificationPanels(container, onVerified, onBack).wireRequest();
  },

  getToken: tokens.getToken,

  /** False when the server can't be asked. */
  checkToken: (token: string): Promise<{ success?: unknown } | false> =>
    told(() => checkDeviceToken.promise(token)),

  /**
   * A code was right, and the server trusts this device. Tells whether the token could be stored;
   * without it, the next sign-in asks for a code again.
   */
  async addOTPToken(userID: Id, token: string): Promise<boolean> {
    await stepTaken('two_fa_required', userID);
    try {
      await tokens.save.promise(userID, token);
      return true;
    } catch (error) {
      log_error(error);
      return false;
    }
  },
};

class VerificationPanels {
  constructor(
    private readonly container: HTMLElement,
    private readonly onVerified: () => void,
    private readonly onBack?: () => void,
  ) {}

  wireRequest(): void {
    this.#onTap('[data-method=sms]', () => this.#showMethod('sms'));
    this.#onTap('[data-method=email]', () => this.#showMethod('email'));
    this.#onTap('[data-back]', () => this.onBack?.());
  }

  #showMethod(method: CodeMethod): void {
    this.container.innerHTML = tVerificationMethod({
      ...methods[method],
      address: addresses[method],
    });
    this.#onTap('[data-send]', async () => {
      if (await told(() => requestCode.promise(method))) this.#showCode(method);
    });
    this.#onTap('[data-back]', () => {
      this.container.innerHTML = tVerificationRequest();
      this.wireRequest();
    });
  }

  #showCode(method: CodeMethod): void {
    this.container.innerHTML = tVerificationCode({ method });
    const button = find<HTMLButtonElement>(this.container, '[data-verify]');
    const verify = async (): Promise<void> => {
      const reply = await told(() => verifyCode.promise(boxes.code));
      if (!reply) return;
      await auth.addOTPToken(reply.userID, reply.token);
      this.onVerified();
    };
    const enable = (isComplete: boolean): void => {
      button.disabled = !isComplete;
    };
    const boxes = new CodeBoxes(this.container, enable, verify);
    this.#onTap('[data-verify]', verify);
    this.#onTap('[data-back]', () => this.#showMethod(method));
  }

  #onTap(selector: string, action: () => void): void {
    find(this.container, selector).addEventListener('click', action);
  }
}

/** A failure is told in the panel, if one is there, and gives false. */
async function told<Reply>(ask: () => Promise<Reply>): Promise<Reply | false> {
  const say = (text: string): void => {
    const line = document.getElementById('2fa_error_msg');
    if (line) line.textContent = text;
  };
  say('');
  try {
    return await ask();
  } catch (failure) {
    say(failureText(failure));
    return false;
  }
}
