export type Fields = Record<string, unknown>;

/** A location as the device stores it. */
export interface ClientLocationRow {
  id: number | string;
  clientID: number | string;
  siteName: string;
  address1: string;
  address2: string;
  city: string;
  postcode: string;
  state: string;
  country: string;
  type?: unknown;
  /** The contact details as JSON text. */
  cachedata?: unknown;
}

/**
 * What the package uses of the page around it, all of it optional: a page of its own has nothing of
 * the kind, and the app puts it in place only after this package has loaded. Read it at the moment
 * of use.
 */
export interface HostPage {
  myNS?: {
    config?: { server?: string };
    session?: { companyID?: unknown; userID?: unknown; sessionID?: unknown };
  };
  quillavenState?: { offlineMode?: unknown };
  quillaven?: {
    api?: {
      /** Adds the worker's credentials to the record that it is given. */
      network?: { request?: { header?(command: Fields): Fields } };
      crm?: {
        loadClientLocations?(
          clientId: number | string,
          done: (rows: readonly ClientLocationRow[]) => void,
          failed: () => void,
        ): unknown;
      };
    };
  };
  /** Adapters of the page's own, by record type and environment. */
  qlv?: { adapters?: Record<string, Record<string, object | undefined> | undefined> };
  /** Set by pages that show dates in the company's time zone, not in the device's. */
  qlvGlobals?: { timeZone?: string };
  log_error?(error: unknown): void;
}

export const hostPage = window as HostPage;
