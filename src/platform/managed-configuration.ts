/**
 * Values that a company's device management sets for the app. A browser has none; a native
 * container or a test puts its own function in place.
 */
export const managedConfiguration = {
  get: async (_key: string): Promise<string> => '',
};
