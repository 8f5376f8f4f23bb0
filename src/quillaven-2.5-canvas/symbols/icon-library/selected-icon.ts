import { createContext } from 'react';

interface SelectedIcon {
  selectedIcon?: string;
  updateIcon(name?: string): void;
}

/** The symbol that people place next, for a pack's panel and its grid. */
export const SelectedIconContext = createContext<SelectedIcon>({ updateIcon: () => undefined });
