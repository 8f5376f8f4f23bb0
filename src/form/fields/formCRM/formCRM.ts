/*
 * Defines the client field: its empty answer, the names it shows and reports, and the list that
 * opens on a click. The answer holds IDs and names together, so drawing it needs no look at the
 * client tables. A click runs listClients, a tapped row leads to takeClient, and the answer is
 * stored by setData.
 */
import { attribute } from '../../../shell/template-helpers';
import { answerTo } from '../../answers/answer-at';
import { lacksID } from '../../answers/missing';
import type { AnswerRecord, FormElement } from '../../types';
import { type Asked, fieldType, silent } from '../field-type';
import { setData } from './answer';
import { type ClientValue, displayText, reportedName } from './display-text';
import formObject_formCRM from './formObject_formCRM.hbs';
import formObjectElem_formCRM from './formObjectElem_formCRM.hbs';
import { listClients, selectContact, takeClient } from './pick';

const noClient = (): Partial<AnswerRecord> => ({
  value: { clientID: 0, contactID: 0, clientName: '', contactName: '' },
});

export const formCRM = fieldType({
  type: 'formCRM',
  ...silent,
  row: formObject_formCRM,
  cell: formObjectElem_formCRM,
  empty: { prefilled: noClient, touched: noClient },
  values(asked: Asked<ClientValue>): unknown[] {
    // A full request gets the displayed name, any other the client's ID, with 0 for no client.
    const client = answerTo(asked);
    if (asked.full) return [displayText(client, asked.element.content.displaySetting)];
    return [client.clientID || 0];
  },
  lookedFor: (value): unknown => (value as ClientValue).clientName,
  missing: lacksID('clientID', 'Please do not leave empty.'),
  shown({ content }: FormElement, answer?: AnswerRecord): string {
    content.displaySetting ??= 'default';
    const client = answer?.value as ClientValue | undefined;
    // Only a missing name ends here. An empty one goes on, since displayText can fall back to the
    // contact.
    if (client?.clientName == null) return '';
    return attribute('value', displayText(client, content.displaySetting));
  },
  report: {
    text: ({ value }, { content }): string =>
      reportedName((value ?? {}) as ClientValue, content.displaySetting),
  },
  actions: [
    {
      action: 'selectClient',
      on: 'click',
      at: 'formCRM-search',
      records: 'activeElementCRM',
      run: listClients,
    },
  ],
  members: { selectClient: { callback: takeClient, selectContact } },
  operations: { setData },
});
