/**
 * What a deployment decides, read when the app is built from variables of the environment (or an
 * `.env` file). Without them the app talks to the sample company that is served beside it.
 */
import { scriptAddresses } from './script-addresses';

const given = import.meta.env;

const absolute = (address: string): string => new URL(address, location.origin).href;

/** The company server's gateway, ending in "/". */
export const SERVER_ADDRESS: string = absolute(given.VITE_SERVER_ADDRESS ?? '/company-server/');

/** A sign-in may move the app to another server only under one of these, such as ".example.com". */
export const TRUSTED_SERVER_DOMAINS: readonly string[] = (given.VITE_TRUSTED_SERVER_DOMAINS ?? '')
  .split(',')
  .filter(Boolean);

/** Where people set up their company's account, as the app names it to them. */
export const WEBSITE_NAME: string = given.VITE_WEBSITE_NAME ?? 'quillaven.example';

/** The app's page in the phones' own stores, for updates. */
export const IOS_STORE_ADDRESS: string = given.VITE_IOS_STORE_ADDRESS ?? '';
export const ANDROID_APP_ID: string = given.VITE_ANDROID_APP_ID ?? '';

/**
 * Open the real-time service through which a worker's devices hear of each other: JSON text with a
 * key for each company server by its number, and one for all `other` servers. Without a key the
 * company server itself has to offer the service, as the sample company does.
 */
export const REALTIME_KEYS: Record<string, string> = JSON.parse(given.VITE_REALTIME_KEYS ?? '{}');

/** Named in the messages that ask people to get in touch. */
export const SUPPORT_CONTACT: string = given.VITE_SUPPORT_CONTACT ?? 'support@quillaven.example';

/** The support site, ending in "/"; the user guide is on it. */
export const SUPPORT_SITE: string = absolute(given.VITE_SUPPORT_SITE ?? '/company-server/');

/**
 * The content service that holds the articles about what is new: the address of this app's project
 * there, from which its cached copies are served, and the one under which its pictures are. Both end in "/".
 */
export const ARTICLES_ADDRESS: string = absolute(
  given.VITE_ARTICLES_ADDRESS ?? '/company-server/articles/',
);
export const ARTICLE_PICTURES_ADDRESS: string = absolute(
  given.VITE_ARTICLE_PICTURES_ADDRESS ?? '/company-server/articles/images/',
);

/** Where signed upload addresses begin. What this service answers says nothing about the upload. */
export const STORAGE_ADDRESS: string =
  given.VITE_STORAGE_ADDRESS ?? 'https://storage.googleapis.com/';

/** Opens the maps web service to this app. Without it maps and address lookups stay off. */
export const MAPS_KEY: string = given.VITE_MAPS_KEY ?? '';

/** Year, month, day, hour and minute of the build; the sign-in sends it along. */
export const BUILD_STAMP: string = given.VITE_BUILD_STAMP ?? 'development';

/** Lets a sign-in move the app to a plain address on this machine. For development only. */
export const LOCAL_SERVERS_ALLOWED: boolean = given.VITE_LOCAL_SERVERS_ALLOWED === 'true';

/** Ends kiosk mode for users whose company has set no code of its own. */
export const DEFAULT_KIOSK_EXIT_CODE: string = given.VITE_KIOSK_EXIT_CODE ?? '6284';

/** Turns positions into addresses and back. */
export const GEOCODING_ADDRESS: string =
  given.VITE_GEOCODING_ADDRESS ?? 'https://maps.googleapis.com/maps/api/geocode/json';

export const { maps: MAPS_SCRIPT_ADDRESS, cards: CARD_SCRIPT_ADDRESS } = scriptAddresses(given);

/** Where a company opens an account with the card service. */
export const CARD_SIGN_UP_ADDRESS: string =
  given.VITE_CARD_SIGN_UP_ADDRESS ?? 'https://dashboard.stripe.com/register';
