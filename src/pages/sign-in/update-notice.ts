import { isMobile } from '../../core/device-kind';
import { isAsked } from '../../core/values';
import { ANDROID_APP_ID, IOS_STORE_ADDRESS } from '../../deployment';
import { dialogs } from '../../platform/dialogs';

/** Part of a sign-in's reply, or all that a refused one says. */
interface UpdateNotice {
  /** The company's server no longer works with this version. */
  force_update?: unknown;
  update?: unknown;
  update_msg?: string;
}

const FORCED = 'There is an update available, you will now be redirected to the app-store.';
const OFFERED = 'An update exists in the App Store. Would you like to download?';

export const isUpdateNotice = ({ force_update, update }: UpdateNotice): boolean =>
  isAsked(force_update) || isAsked(update);

/** Leads people to a newer version, if there is one. Tells whether they have gone for it. */
export async function followUpdateNotice(notice: UpdateNotice): Promise<boolean> {
  const { force_update, update, update_msg } = notice;
  if (isAsked(force_update)) await dialogs.alert(update_msg || FORCED);
  else if (!isAsked(update)) return false;
  else if ((await dialogs.confirm(OFFERED, 'Upload', 'Yes,No')) !== 1) return false;
  openUpdate();
  return true;
}

/** Opens the app's page in the phone's own store. */
export function openUpdate(): void {
  if (isMobile.iOS()) window.open(IOS_STORE_ADDRESS);
  else if (isMobile.Android()) window.open(`market://details?id=${ANDROID_APP_ID}`);
}
