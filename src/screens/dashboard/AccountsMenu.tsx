import ChevronRight from '@mui/icons-material/ChevronRight';
import type { ReactElement } from 'react';
import { NavList, NavListItem } from '../components/NavList';
import { accountsLists } from './accounts-lists';
import { isAllowed, openScreen } from './destination';

/** The lists of accounts documents that the worker may use. */
export function AccountsMenu({ onLeave }: { onLeave(): void }): ReactElement {
  return (
    <NavList
      ariaLabel="Accounts navigation"
      sx={{ '& .MuiListItemIcon-root': { color: 'text.primary' } }}
      items={accountsLists.filter(isAllowed).map((list) => (
        <NavListItem
          key={list.title}
          title={list.title}
          leftIcon={list.icon}
          rightIcon={<ChevronRight />}
          onClick={() => {
            onLeave();
            openScreen(list);
          }}
        />
      ))}
    />
  );
}
