import type { Dayjs } from 'dayjs';
import type { Fields } from '../host-page';

export type Id = number | string;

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

/** A moment. A record that comes from the server has unix seconds in its place. */
type DateValue = Dayjs | Date | number;

/** An account of the company. 0 is the id of one that isn't stored yet. */
export interface AdapterUserDef {
  id?: Id;
  /** One of the `userTypes`. */
  userType?: Id;
  name?: string;
  email?: string;
  /** Signs in with it. */
  userName?: string;
  password?: string;
  newPassword?: string;
  /** Tells the user of the new password by e-mail. */
  emailPassword?: boolean;
  phone?: string;
  homePhone?: string;
  jobTitle?: string;
  homeAddress?: string;
  startAddress?: string;
  endAddress?: string;
  emergencyName?: string;
  emergencyPhone?: string;
  dob?: DateValue | null;
  startDate?: DateValue | null;
  endDate?: DateValue | null;
  /** Leaves kiosk mode. */
  securityKey?: string;
  notes?: string;
  /** Photos are data addresses; false once the photo was removed. */
  base64Photo?: string | false | null;
  base64PhotoSmall?: string | false | null;
  resetPhoto?: 'false' | 'reset';
  groups?: readonly Id[];
}

export interface UserAdapter {
  create(user: AdapterUserDef): Promise<AdapterUserDef>;
  update(user: AdapterUserDef): Promise<unknown>;
  read(id: Id): Promise<AdapterUserDef | undefined>;
  /** The order of the client's tabs, and of the main menu; false when the server is out of reach. */
  tabOrder(params: Fields): Promise<Fields | false>;
  menuOrder(params: Fields): Promise<Fields | false>;
  list?(): Promise<AdapterUserDef[]>;
  delete?(ids: readonly Id[]): Promise<unknown>;
  reset?(): Promise<AdapterUserDef[]>;
}

/** A group of users. */
export interface GroupRow {
  id: Id;
  title: string;
  /** "1" when new users join it. */
  default?: Id;
}

export interface GroupAdapter {
  create(): Promise<undefined>;
  update(): Promise<undefined>;
  list(): Promise<GroupRow[] | undefined>;
  reset?(): Promise<GroupRow[]>;
}

/** What the adapters of a record type offer, whatever the environment. */
export interface Adapters {
  appSettings: AppSettingsAdapter;
  authentication: AuthenticationAdapter;
  device: DeviceAdapter;
  group: GroupAdapter;
  location: LocationAdapter;
  user: UserAdapter;
}

export type AdapterOf<Type extends string> = Type extends keyof Adapters ? Adapters[Type] : object;
