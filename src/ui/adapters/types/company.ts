import type { Dayjs } from 'dayjs';
import type { Fields } from '../../host-page';
import type { ChangeReply, Id, Resettable } from './common';

/** A moment. A record that comes from the server has unix seconds in its place. */
export type DateValue = Dayjs | Date | number;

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

export interface UserAdapter extends Resettable<AdapterUserDef> {
  create(user: AdapterUserDef): Promise<AdapterUserDef>;
  update(user: AdapterUserDef): Promise<unknown>;
  read(id: Id): Promise<AdapterUserDef | undefined>;
  /** The order of the client's tabs, and of the main menu; false when the server is out of reach. */
  tabOrder(params: Fields): Promise<Fields | false>;
  menuOrder(params: Fields): Promise<Fields | false>;
  list?(): Promise<AdapterUserDef[]>;
  delete?(ids: readonly Id[]): Promise<unknown>;
}

/** A group of users. */
export interface GroupRow {
  id: Id;
  title: string;
  /** "1" when new users join it. */
  default?: Id;
}

export interface GroupAdapter extends Resettable<GroupRow> {
  create(): Promise<undefined>;
  update(): Promise<undefined>;
  list(): Promise<GroupRow[] | undefined>;
}

/** Ties a company to its ids in the systems of a franchise. */
export interface MarloAdapter {
  /** These three give false when the server is out of reach. */
  read(companyId: Id, externId: Id): Promise<ChangeReply | false>;
  remove(companyId: Id, externId: Id): Promise<ChangeReply | false>;
  update(companyId: Id, externId: Id, originalExternId: Id): Promise<ChangeReply | false>;
  list(companyId: Id): Promise<Fields[]>;
}
