import type { ReactElement, ReactNode } from 'react';

/** Entries of the main menu that stand together. */
export const MenuGroup = ({ id, children }: { id: string; children: ReactNode }): ReactElement => (
  <div className="tlui-menu__group" data-testid={`main-menu-group.${id}`}>
    {children}
  </div>
);
