/** Now, in whole seconds, as the database and the company server keep moments. */
export const unixTime = (): number => Math.floor(Date.now() / 1000);
