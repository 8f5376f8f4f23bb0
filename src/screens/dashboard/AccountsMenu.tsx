/*
 * Lists the accounts screens that `isAllowed` lets through, each as a button that opens its
 * screen. The caller decides through `onLeave` what becomes of the menu itself.
 */
import ChevronRight from '@mui/icons-material/ChevronRight';
import type { ReactElement } from 'react';
import { NavList, NavListItem } from '../components/NavList';
import { accountsLists } from './accounts-lists';
import { isAllowed, openScreen } from './destination';

/** It ends at the foot of the screen. */
const sheet = {
  mb: 0,
  '& .MuiCard-root': {
    pb: 'env(safe-area-inset-bottom)',
    borderRadius: 'var(--sheet-radius) var(--sheet-radius) 0 0',
  },
  '& .MuiListItemIcon-root': { color: 'text.primary' },
};

/** The lists of accounts documents that the worker may use. */
export function AccountsMenu({ onLeave }: { onLeave(): void }): ReactElement {
  return (
    <NavList
      ariaLabel="Accounts navigation"
      sx={sheet}
      items={accountsLists.filter(isAllowed).map((list) => (
        <NavListItem
          key={list.title}
          title={list.title}
          leftIcon={list.icon}
          rightIcon={<ChevronRight />}
          onClick={() => {
            // Leaving comes first, so that what holds the menu, such as a drawer, is told to close
            // before another screen opens.
            onLeave();
            openScreen(list);
          }}
        />
      ))}
    />
  );
}
