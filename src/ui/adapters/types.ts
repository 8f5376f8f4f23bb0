import type { Fields } from '../host-page';

type Id = number | string;

/** As the sign-in form holds them; asterisks stand for the password that the device keeps. */
export interface Credentials {
  company: string;
  username: string;
  password: string;
  remember: boolean;
  autoSignOn: boolean;
}

export interface SignInDetails extends Credentials {
  /** The last sign-in went through another provider, named by `signOnType`. */
  ssoLogin: boolean;
  signOnType: string;
}

/** A refused sign-in is an answer, not a failure. */
export type LoginResult =
  { success: true; loginResponse: Fields } | { success: false; message: string };

export interface AuthenticationAdapter {
  login(credentials: Credentials): Promise<LoginResult>;
  logout(): Promise<void>;
  read(): Promise<SignInDetails>;
}

export interface DeviceAdapter {
  toggleOffline(): Promise<boolean>;
  readOffline(): Promise<boolean>;
  readVersion(): Promise<string>;
}

/** Settings in groups; a group that only the server knows is a function that asks for it. */
export interface GroupedSettings {
  general: Fields;
  photos: Fields;
  jobs: Fields;
  accountingSoftware(): Promise<Fields>;
  invoices(): Promise<Fields>;
  purchases(): Promise<Fields>;
  quotes(): Promise<Fields>;
}

export interface AppSettingsAdapter {
  read(): Promise<GroupedSettings>;
  update(newSettings: GroupedSettings): Promise<void>;
}

/** A site or address of a client. */
export interface AdapterLocation {
  id?: Id;
  clientId?: Id;
  siteName?: string;
  street1?: string;
  street2?: string;
  city?: string;
  postcode?: string;
  state?: string;
  country?: string;
  type?: unknown;
  /** Phone numbers, e-mail addresses and other details: rows in a list or under numbered keys. */
  custom?: Fields[] | Record<string, Fields>;
  zones?: Fields[];
  resources?: Fields[];
}

export interface LocationAdapter {
  list(clientId: Id): Promise<AdapterLocation[]>;
  create(location: AdapterLocation, clientId: Id): Promise<AdapterLocation | undefined>;
  update(location: AdapterLocation, clientId: Id): Promise<AdapterLocation | undefined>;
  delete(locationIds: readonly Id[], clientId: Id): Promise<unknown>;
  read(id: Id, clientId: Id): Promise<AdapterLocation | undefined>;
}

/** What the adapters of a record type offer, whatever the environment. */
export interface Adapters {
  appSettings: AppSettingsAdapter;
  authentication: AuthenticationAdapter;
  device: DeviceAdapter;
  location: LocationAdapter;
}

export type AdapterOf<Type extends string> = Type extends keyof Adapters ? Adapters[Type] : object;
