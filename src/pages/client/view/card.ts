import type { ClientRecord } from '../../../api/db/crm/client';
import type { Id } from '../../../core/values';
import { activePage, type Page } from '../../../page-kit';

interface CardRecord extends ClientRecord {
  /** With the names of the primary contact. */
  details: ClientRecord['details'] & { name?: string; firstName?: string };
}

/** What the card shows. `clientviewPage` is the same object. */
export const card = {
  id: 0 as Id,
  viewData: { details: {}, contacts: [], locations: [], notes: [] } as CardRecord,
  currentTab: 'details',
  notesTab: 'note',
  accountsTab: 'quote' as 'quote' | 'invoice' | 'expense',
  /** Whether people have come back to a card from what they opened there. */
  inReturnFromOtherView: false,
};

/** The page that shows the card. After a wait people may be somewhere else. */
export function cardPage(): Page | undefined {
  const page = activePage();
  return page?.name === 'clientview' ? page : undefined;
}

/** Id 0 adds a new one. */
export const editContact = (id: Id): void => void window.clientEditContactPage?.open(card.id, id);
export const editLocation = (id: Id): void => void window.clientEditLocationPage?.open(card.id, id);
