/** What kind of phone this is, by what its web view says of itself. */
const agentNames = (names: RegExp) => (): boolean => names.test(navigator.userAgent);
const applePhone = /iPhone|iPad|iPod/i;

export const isMobile = {
  Android: agentNames(/Android/i),
  BlackBerry: agentNames(/BlackBerry/i),
  /** An iPad may call itself a Mac; it is the one with a touch screen. */
  iOS: (): boolean =>
    applePhone.test(navigator.userAgent) ||
    applePhone.test(navigator.platform) ||
    (navigator.platform === 'MacIntel' && navigator.maxTouchPoints > 1),
  Windows: agentNames(/IEMobile/i),
  any: (): boolean =>
    isMobile.Android() || isMobile.BlackBerry() || isMobile.iOS() || isMobile.Windows(),
};

export const isAndroid = isMobile.Android();
export const isIOS = isMobile.iOS();

/** The phone's own date and time pickers take the place of the page's date and time inputs. */
export const customDatePlugin = isAndroid || isIOS;

/** Major, minor and patch version on an iPhone, iPad or iPod; nothing elsewhere. */
export function iOSversion(): [number, number, number] | undefined {
  if (!applePhone.test(navigator.platform)) return;
  const version = /OS (\d+)_(\d+)_?(\d+)?/.exec(navigator.appVersion);
  if (!version) return;
  return [Number(version[1]), Number(version[2]), Number(version[3] ?? 0)];
}
