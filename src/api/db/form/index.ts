import { access, get, getList, ids, update } from './catalogue';
import { list } from './list-data';
import { saved } from './saved';

/** The company's forms, the lists that they offer choices from, and the forms that workers filled. */
export const form = { ids, getList, get, update, access, list, saved };
