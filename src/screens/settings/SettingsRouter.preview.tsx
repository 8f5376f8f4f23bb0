/*
 * Shows the whole settings screen signed out and signed in, with a back button that does nothing
 * and an alert in place of what follows a logout.
 */
import type { ReactElement } from 'react';
import { type Preview, setPreviewSession } from '../preview';
import { SettingsRouter } from './SettingsRouter';

const settings = (): ReactElement => (
  <SettingsRouter onBack={() => {}} onLogout={() => alert('Logout')} />
);

export default {
  title: 'App/AppSettings',
  previews: {
    LoggedOut() {
      setPreviewSession({});
      return settings();
    },
    LoggedIn() {
      const user = { user: { id: 1, name: 'Sam Porter' } };
      // Must come before the screen is drawn, as SettingsRoutes copies the session from the shared
      // record when it mounts.
      setPreviewSession({ userID: 123, companyID: 456, ...user, flags: 1, crmFlags: 2564095 });
      return settings();
    },
  },
} satisfies Preview;
