/** Variables that aren't declared below don't compile. */
interface ViteTypeOptions {
  /**
   * Takes away the fallback by which Vite's types give an unknown name the type `any`.
   */
  strictImportMetaEnv: true;
}

/**
 * Merges with Vite's own interface, which works as long as nothing at the top level here is
 * imported or exported. Values arrive as text or not at all, also for switches and lists, so the
 * reader has to parse them and handle `undefined`. Vite writes them into the built page, where
 * anyone can read them.
 */
interface ImportMetaEnv {
  readonly VITE_SERVER_ADDRESS?: string;
  readonly VITE_TRUSTED_SERVER_DOMAINS?: string;
  readonly VITE_LOCAL_SERVERS_ALLOWED?: string;
  readonly VITE_KIOSK_EXIT_CODE?: string;
  readonly VITE_GEOCODING_ADDRESS?: string;
  readonly VITE_STORAGE_ADDRESS?: string;
  readonly VITE_SUPPORT_CONTACT?: string;
  readonly VITE_SUPPORT_SITE?: string;
  readonly VITE_ARTICLES_ADDRESS?: string;
  readonly VITE_ARTICLE_PICTURES_ADDRESS?: string;
  readonly VITE_WEBSITE_NAME?: string;
  readonly VITE_REALTIME_KEYS?: string;
  readonly VITE_IOS_STORE_ADDRESS?: string;
  readonly VITE_ANDROID_APP_ID?: string;
  readonly VITE_MAPS_KEY?: string;
  readonly VITE_MAPS_SCRIPT_ADDRESS?: string;
  readonly VITE_CARD_SCRIPT_ADDRESS?: string;
  readonly VITE_CARD_SIGN_UP_ADDRESS?: string;
  /**
   * `buildPage` in tools/built-page.ts sets this through the environment of the build it starts.
   */
  readonly VITE_BUILD_STAMP?: string;
}
