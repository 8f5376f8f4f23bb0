import type { ComponentType } from 'react';

interface SideScreens {
  settings?: ComponentType<{ onBack(): void; onLogout(): void }>;
  help?: ComponentType<{ onBack(): void }>;
  /** The articles about what is new. */
  updates?: ComponentType<{ ArticleListProps: { destination: string } }>;
}

/** The screens that open beside another one. Without its screen a button isn't shown. */
export const sideScreens: SideScreens = {};
