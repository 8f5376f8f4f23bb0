import type { ComponentType } from 'react';
import type { SignInDetails } from '../../ui/adapters/types';

interface SideScreens {
  settings?: ComponentType<{ onBack(): void; onLogout(): void }>;
  help?: ComponentType<{ onBack(): void }>;
  /** The articles about what is new. */
  updates?: ComponentType<{ ArticleListProps: { destination: string } }>;
  /** Signing in with another provider's account. */
  signIn?: ComponentType<{ initialValue: SignInDetails; logoUrl: string }>;
}

/** The screens that open beside another one. Without its screen a button isn't shown. */
export const sideScreens: SideScreens = {};
