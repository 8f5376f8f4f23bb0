import type { ComponentType } from 'react';
import type { SignInDetails } from '../../ui/adapters/types';

interface SessionListenerProps {
  pusherKey: string;
  pusherCluster: string;
  pusherChannel: string;
  /** The company server, which lets a device into the channel when it gets the `requestParams`. */
  domain: string;
  requestParams: { company: string; username: string; password: string };
  listenForWindowFocus: boolean;
}

interface SideScreens {
  settings?: ComponentType<{ onBack(): void; onLogout(): void }>;
  help?: ComponentType<{ onBack(): void }>;
  /** The articles about what is new. */
  updates?: ComponentType<{ ArticleListProps: { destination: string } }>;
  /** Signing in with another provider's account. */
  signIn?: ComponentType<{ initialValue: SignInDetails; logoUrl: string }>;
  /** Pauses this device when the worker goes on with another one. */
  sessionListener?: ComponentType<SessionListenerProps>;
}

/** The screens that open beside another one. Without its screen a button isn't shown. */
export const sideScreens: SideScreens = {};
