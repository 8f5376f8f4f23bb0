import { companyFlagBits, userFlagBits } from '../../records/shared-records';
import { useNSStore } from '../stores/useNSStore';

export const companyFlags: typeof companyFlagBits = companyFlagBits;
export const userFlags: typeof userFlagBits = userFlagBits;

/** Whether the worker may do something, at this moment. A change doesn't draw the screen again. */
export const has = (flag: number): boolean => useNSStore.getState().hasFlag(flag);

const flags = { has, companyFlags, userFlags };

export const useFlags = (): typeof flags => flags;
