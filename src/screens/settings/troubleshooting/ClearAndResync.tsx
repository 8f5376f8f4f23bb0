/*
 * Offers to clear the app's data and tells of success for a while, after which the button returns.
 * The button is disabled from the tap until the question and the clearing are over.
 */
import CloudSyncOutlined from '@mui/icons-material/CloudSyncOutlined';
import { type ReactElement, useState } from 'react';
import { askAndClear } from '../../../api/repair/clear-data';
import { RepairButton, RepairNotice } from './RepairTool';
import { useNotice } from './useNotice';

export function ClearAndResync(): ReactElement {
  const [running, setRunning] = useState(false);
  const [isDone, setDone] = useNotice<boolean>();

  const clear = async (): Promise<void> => {
    setRunning(true);
    // Without a truthy answer there is no notice, just the button again.
    if (await askAndClear()) setDone(true);
    setRunning(false);
  };

  if (isDone) return <RepairNotice text="Successfully cleared app data." />;
  return (
    <RepairButton
      label="Clear & Resync App Data"
      icon={<CloudSyncOutlined />}
      disabled={running}
      onClick={clear}
    />
  );
}
