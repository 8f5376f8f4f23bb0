import { LOCAL_SERVERS_ALLOWED, TRUSTED_SERVER_DOMAINS } from '../../deployment';
import { myNS } from '../../namespace';

const LOCAL_HOSTS = ['localhost', '127.0.0.1'];

/** The one server that may see who the worker is. */
export const isCompanyServer = (address: string): boolean =>
  new URL(address).origin === new URL(myNS.config.server).origin;

/** Whether the company server can't be had: a server on this very machine needs no signal. */
export const lacksSignal = (): boolean =>
  !navigator.onLine && !LOCAL_HOSTS.includes(new URL(myNS.config.server, location.href).hostname);

interface Trust {
  /** Domains of the company service. */
  domains: readonly string[];
  localHosts: boolean;
}

/**
 * Whether the app may send workers' credentials to an address that a sign-in reply names: the root
 * of a secure host of the company service.
 */
export function isTrustedServer(
  address: unknown,
  { domains, localHosts }: Trust = {
    domains: TRUSTED_SERVER_DOMAINS,
    localHosts: LOCAL_SERVERS_ALLOWED,
  },
): address is string {
  if (typeof address !== 'string' || !URL.canParse(address)) return false;
  const { protocol, host, hostname, href } = new URL(address);
  // A user part, a path or a query would stand between the host and the end.
  if (href !== `${protocol}//${host}/` || !address.endsWith('/')) return false;
  if (localHosts && LOCAL_HOSTS.includes(hostname)) return true;
  return protocol === 'https:' && domains.some((trusted) => isUnder(trusted, host));
}

function isUnder(trusted: string, host: string): boolean {
  const domain = trusted.replace(/^\./, '').toLowerCase();
  return domain !== '' && (host === domain || host.endsWith(`.${domain}`));
}
