import { isAndroid, isIOS } from './device-kind';

/** What the company server calls this kind of device, in sign-ins and beside push tokens. */
export const deviceName = (): string => (isAndroid && 'Android') || (isIOS && 'iOS') || 'browser';
