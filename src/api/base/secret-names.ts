/**
 * Names under which secrets travel: passwords, passcodes, tokens, sessions, one-time codes, card details.
 * Whatever stands under such a name stays out of error reports.
 */
const SECRETS =
  /pass(word|code)|^pw$|security.?(key|code)|secret|token|^sid$|session.?id|(^|_)otp|one.?time|verif\w*code|card.?num|cc.?(num|exp)|expiry|csc|cvc|cvv/i;

export const isSecretName = (name: string): boolean => SECRETS.test(name);

/**
 * A name and its value as addresses and form-encoded bodies write them, or JSON, even within a text.
 * Names are short: a photo in a report would take for ever.
 */
const NAMED_VALUE = /(?<![\w%[\].-])([\w%[\].-]{1,100})(?:=[^&\s"\\]*|\\*":\s*\\*"[^"\\]*)/g;

/** Empties the secrets that stand in a text under their names. */
export const withoutSecrets = (text: string): string =>
  text.replace(NAMED_VALUE, (named, name) => (isSecretName(name) ? `${name}=…` : named));
