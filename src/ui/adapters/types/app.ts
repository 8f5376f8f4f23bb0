import type { Fields } from '../../host-page';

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
  /** Only the groups that belong to the device; those that are missing stay as they are. */
  update(newSettings: Partial<GroupedSettings>): Promise<void>;
}
