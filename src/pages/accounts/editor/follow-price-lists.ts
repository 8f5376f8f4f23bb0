import { currentSession } from '../../../records/session';
import { followChanges } from '../../../shell/follow-changes';
import { editing } from './editing';
import { offerAnew } from './lines';
import { readPriceLists } from './price-lists';

/** On a new phone people may begin to write before the price list is there. */
export function followPriceLists(signal: AbortSignal): void {
  followChanges(['tables'], signal, async () => {
    const { type } = editing;
    const lists = await readPriceLists(currentSession().companyID, type);
    if (signal.aborted || editing.type !== type) return;
    const offered = editing.optAccounts + editing.optTaxRates;
    Object.assign(editing, lists);
    if (editing.optAccounts + editing.optTaxRates !== offered) offerAnew();
  });
}
