const SIGN_IN_TIME = 1000;

/** Lets everybody in, after as long as a server would take. */
export default {
  login: () => new Promise<true>((resolve) => setTimeout(() => resolve(true), SIGN_IN_TIME)),
  logout: async () => undefined,
  read: async () => ({ remember: true, autoSignOn: true, company: 'ABC123', username: 'admin' }),
};
