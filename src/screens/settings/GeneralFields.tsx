/*
 * Draws the general settings: location, contacts, and syncing and backup. useFieldValues takes the
 * starting values and onSave and gives back one object, which the switches share and which also
 * supplies the actions bar below them. A switch is tied to its value by name, so the names here
 * must match the keys of the settings group.
 */
import GroupsOutlined from '@mui/icons-material/GroupsOutlined';
import PlaceOutlined from '@mui/icons-material/PlaceOutlined';
import SyncOutlined from '@mui/icons-material/SyncOutlined';
import type { ReactElement } from 'react';
import { useNSStore } from '../stores/useNSStore';
import { SwitchField } from './fields';
import type { Fields } from './groups';
import { Divider, SettingsColumn, SettingsHeading } from './layout';
import type { DevicePageProps } from './page-props';
import { useFieldValues } from './useFieldValues';

/**
 * Used when no initialValue is passed, as in AppSettingsBlockContainer; the router hands in the
 * stored group instead. It replaces the group as a whole, so a group that lacks one key isn't
 * filled up from here.
 */
const usual: Fields = {
  useGPS: false,
  showBackedUp: false,
  autoSyncForms: true,
  showNonPrimaryContacts: true,
};

export function GeneralFields({ initialValue = usual, onSave }: DevicePageProps): ReactElement {
  const fields = useFieldValues(initialValue, { onSave });
  // Signed out, the Contacts switch isn't drawn, but showNonPrimaryContacts stays among the
  // starting values.
  const isLoggedIn = useNSStore((store) => store.isLoggedIn());
  return (
    <>
      <SettingsColumn>
        <SettingsHeading icon={<PlaceOutlined />}>Location</SettingsHeading>
        <div>
          For the most accurate location tracking, you can use your device's GPS, however this
          consumes more battery.
        </div>
        <SwitchField label="Use GPS for location" name="useGPS" of={fields} />
        <Divider />
        {isLoggedIn && (
          <>
            <SettingsHeading icon={<GroupsOutlined />}>Contacts</SettingsHeading>
            <SwitchField
              label="Show non-primary Contacts in Contacts list."
              name="showNonPrimaryContacts"
              of={fields}
            />
            <Divider />
          </>
        )}
        <SettingsHeading icon={<SyncOutlined />}>Syncing & Backup</SettingsHeading>
        <div>
          Forms are automatically, periodically backed up to the cloud. You can choose to show a
          notification each time this process completes.
        </div>
        <SwitchField label='Show "Backed up" notification' name="showBackedUp" of={fields} />
        <SwitchField
          label="Automatically sync saved forms to the cloud"
          name="autoSyncForms"
          of={fields}
        />
      </SettingsColumn>
      {fields.ActionsBar}
    </>
  );
}
