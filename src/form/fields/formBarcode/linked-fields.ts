/** Fields that a code fills from the row that it names in a table of the company. */

import { log_form_error } from '../../../api/base/log-error';
import { lookupTables } from '../../../api/lookup-tables';
import { wholeTable } from '../../../api/lookup-tables/partial-tables';
import { companyCommands } from '../../../api/network/catalogue/company';
import { type Id, isOn, isSetId } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { dialogs } from '../../../platform/dialogs';
import { asEffect } from '../../effects';
import { openForm } from '../../open-form';
import { sameAnswer } from '../../opening';
import type { RepeatIndex, Settings } from '../../types';
import type { Code } from './code';

interface Link extends Settings {
  /** The table's name. */
  dbLinkID: string;
  /** The column that holds the codes. */
  dbLinkSearch: string;
  /** Columns to the elements that they fill. */
  dbLinkHeaders?: Record<string, Id>;
}

/** What the named row has for each element. */
type Filling = [element: Id, value: unknown][];

export async function fillLinkedFields(
  id: Id,
  repeatIndex: RepeatIndex,
  code: string,
): Promise<void> {
  const link = openForm.formFlat[id]?.content as Link;
  if (!isSetId(link.dbLinkID)) return;
  if (isOn(quillavenState.offlineMode)) {
    const text = 'This function requires you to be logged into online mode.';
    void dialogs.alert(text, 'Error', 'Ok');
    return;
  }
  if (code === '') return;

  const isThere = sameAnswer({ id, repeatedCount: repeatIndex });
  // Another code may be scanned before the answer comes.
  const isAsked = (): boolean =>
    isThere() && (openForm.getValue(id, repeatIndex) as Code).text === code;
  // Codes that fill each other in do so a few times, not for ever.
  const fill = asEffect((filling: Filling) => {
    for (const [element, value] of filling) openForm.setValue(element, repeatIndex, value);
  });
  const answer = await ask(link, code).catch((failure) => {
    log_form_error(failure);
    return 'Failed';
  });
  if (!isAsked()) return;
  if (typeof answer === 'string') void dialogs.alert(answer);
  else fill(answer);
}

/** What to fill in, or what to tell the worker instead. */
async function ask(link: Link, code: string): Promise<Filling | string> {
  const { dbLinkID, dbLinkSearch, dbLinkHeaders = {} } = link;
  const notFound = `No entry matching ${code}`;
  if (await wholeTable.promise(lookupTables.__getName(dbLinkID))) {
    const select = Object.keys(dbLinkHeaders);
    const where = [{ type: 'equals', field: dbLinkSearch, value: [code] }];
    const [row] = await lookupTables.fetch(dbLinkID, { select, where, limit: [1] });
    if (!row) return notFound;
    const columns = select.filter((column) => column in row);
    return columns.map((column) => [dbLinkHeaders[column] as Id, row[column]]);
  }
  try {
    const { success, failed } = await companyCommands.fetchLookupRow(
      dbLinkID,
      dbLinkSearch,
      dbLinkHeaders,
      code,
    );
    return failed ? notFound : Object.entries(success ?? {});
  } catch (failure) {
    log_form_error(failure);
    return [];
  }
}
