import { setValue } from './result';
import { calculate, handle, state, update } from './schedule';

/** `objects.formCalculate` */
export const calculations = Object.assign(state, { handle, update, calculate, setValue });
