import type { ReactElement } from 'react';
import { useAppDrawer } from '../hooks/useAppDrawer';
import { SettingsRouter } from './SettingsRouter';

/** The settings' tile in the older grid of the main menu. */
export function SettingsTrigger(): ReactElement {
  const { openDrawer, closeDrawer, Drawer } = useAppDrawer();
  return (
    <>
      {/* biome-ignore lint/a11y/useValidAnchor: every tile of the older grid is such a link. */}
      <a
        href="#"
        className="button qv-button-bottom dashboard-icon dashboard-settings"
        onClick={(event) => {
          event.preventDefault();
          openDrawer(<SettingsRouter onBack={closeDrawer} onLogout={closeDrawer} />);
        }}
      >
        <div className="qv-padding-icon">
          <i className="dash-icon icon-settings svg" style={{ boxSizing: 'content-box' }} />
        </div>
        Settings
      </a>
      {Drawer}
    </>
  );
}
