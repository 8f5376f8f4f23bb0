/*
 * Draws the one job setting, whether queued jobs also show under All Jobs, with the actions bar
 * from useFieldValues below it.
 */
import ReorderOutlined from '@mui/icons-material/ReorderOutlined';
import type { ReactElement } from 'react';
import { SwitchField } from './fields';
import { SettingsColumn, SettingsHeading } from './layout';
import type { DevicePageProps } from './page-props';
import { useFieldValues } from './useFieldValues';

/**
 * An absent initialValue becomes an empty group, so showQueued is then undefined rather than
 * false. There is no placeholder check: the switch is drawn at once.
 */
export function JobsFields({ initialValue = {}, onSave }: DevicePageProps): ReactElement {
  const fields = useFieldValues(initialValue, { onSave });
  return (
    <>
      <SettingsColumn>
        <SettingsHeading icon={<ReorderOutlined />}>Jobs Queue</SettingsHeading>
        <div>
          The Jobs Queue is a taxi rank style of Job allocation. Jobs dispatched in the Queue are
          assigned to the first app User that "Accepts" the Job. You can decide if you would like
          the queued Jobs to also appear in the "All Jobs" filter or not.
        </div>
        <SwitchField label="Show Queued Jobs in the All Jobs tab" name="showQueued" of={fields} />
      </SettingsColumn>
      {fields.ActionsBar}
    </>
  );
}
