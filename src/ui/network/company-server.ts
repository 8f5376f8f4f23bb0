import { stringAsBoolean } from '../helpers/util';
import { type Fields, hostPage } from '../host-page';

/** Set by a build whose pages have no app around them. */
declare const QUILLAVEN_ROOT: string | undefined;

/** Read it for every request: a sign-in may move the app to another server. */
export function getBaseUrl(): string {
  if (typeof QUILLAVEN_ROOT !== 'undefined') return QUILLAVEN_ROOT;
  return hostPage.myNS?.config?.server ?? '/';
}

/** Always on the company's own server, whatever the path: the worker's credentials go there only. */
export const serverAddress = (path: string): string =>
  `${getBaseUrl().replace(/\/+$/, '')}/${path.replace(/^\/+/, '')}`;

export const isOffLine = (): boolean => stringAsBoolean(hostPage.quillavenState?.offlineMode);

/** While the worker has chosen to be off line, nothing is sent. */
export function refuseOffLine(): void {
  if (isOffLine()) throw new Error('The app is in offline mode.');
}

/**
 * The fields with the worker's credentials behind them, where the page has any. A request that
 * brings its own authorisation travels without.
 */
export function withLegacyHeader(data: Fields, config?: { headers?: object }): Fields {
  const addCredentials = hostPage.quillaven?.api?.network?.request?.header;
  if (!addCredentials || (config?.headers && 'Authorization' in config.headers)) return data;
  return { ...addCredentials({ ...data }), _mobileShim: true };
}
