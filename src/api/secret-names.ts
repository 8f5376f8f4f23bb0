/**
 * Names under which secrets travel: passwords, passcodes, tokens, one-time codes, card details.
 * Whatever stands under such a name stays out of error reports.
 */
const SECRETS =
  /pass(word|code)|security.?(key|code)|secret|token|^sid$|(^|_)otp|one.?time|verif\w*code|card.?num|cc.?(num|exp)|expiry|csc|cvc|cvv/i;

export const isSecretName = (name: string): boolean => SECRETS.test(name);
