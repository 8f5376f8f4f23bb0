/** What a company may ask of a new password beside its length, as bits. */
export const COMPLEXITY_NO_USER = 0x1;
export const COMPLEXITY_UPPERCASE = 0x2;
export const COMPLEXITY_SYMBOLS = 0x4;

/** As the sign-in's reply has it. What is missing sets no rule. */
interface PasswordPolicy {
  username: unknown;
  complexity: unknown;
  length: unknown;
}

/** In the order in which people hear of them. */
const rules = {
  length: (password: string, { length }: PasswordPolicy) =>
    password.length >= (Number(length) || 0),
  username(password: string, { username, complexity }: PasswordPolicy) {
    const name = String(username ?? '').toLowerCase();
    return (
      isFree(complexity, COMPLEXITY_NO_USER) || !name || !password.toLowerCase().includes(name)
    );
  },
  upperCase: (password: string, { complexity }: PasswordPolicy) =>
    isFree(complexity, COMPLEXITY_UPPERCASE) || /[A-Z]/.test(password),
  symbol: (password: string, { complexity }: PasswordPolicy) =>
    isFree(complexity, COMPLEXITY_SYMBOLS) || /[!@#$%^&*]/.test(password),
};

const isFree = (complexity: unknown, bit: number): boolean => (Number(complexity) & bit) === 0;

/** What a screen says of each rule. */
type PasswordTexts = Record<keyof typeof rules, string>;

export const passwordTexts = (length: unknown): PasswordTexts => ({
  length: `Password must be longer than ${length} characters.`,
  username: 'Password cannot contain username.',
  upperCase: 'Password requires 1 upper-case character.',
  symbol: 'Password requires 1 special character.',
});

/** The text of the first rule that the password breaks. */
export function passwordProblem(
  password: string,
  policy: PasswordPolicy,
  texts: PasswordTexts,
): string | undefined {
  const names = Object.keys(rules) as (keyof typeof rules)[];
  const broken = names.find((name) => !rules[name](password, policy));
  return broken && texts[broken];
}
