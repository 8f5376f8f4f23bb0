import type { Fields } from './groups';

/** A page of settings that are kept on the device. */
export interface DevicePageProps {
  initialValue?: Fields;
  onSave?(value: Fields): Promise<unknown>;
}

/** A page of settings that the company server keeps: they are fetched when it opens. */
export interface CompanyPageProps {
  initialValue: () => Promise<Fields>;
  onSave?(value: Fields): Promise<unknown>;
}
