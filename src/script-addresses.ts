/**
 * Scripts of other services, each loaded when it is first needed. A deployment may name others in the
 * build's environment; the page's content policy lets in what comes from these hosts and no other.
 */
export const scriptAddresses = (env: Partial<ImportMetaEnv>): { maps: string; cards: string } => ({
  /** Brings maps and address lookups. */
  maps: env.VITE_MAPS_SCRIPT_ADDRESS ?? 'https://maps.googleapis.com/maps/api/js',
  /** Turns cards into tokens. */
  cards: env.VITE_CARD_SCRIPT_ADDRESS ?? 'https://js.stripe.com/v2/',
});
