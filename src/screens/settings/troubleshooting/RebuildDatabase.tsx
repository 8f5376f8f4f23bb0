/*
 * Rebuilds the database at a tap, going from ready to running and then to done, or back to ready
 * when it fails. The button is disabled while it runs.
 */
import SyncProblemOutlined from '@mui/icons-material/SyncProblemOutlined';
import { type ReactElement, useState } from 'react';
import { rebuild } from '../../../api/db/layout/rebuild';
import { RepairButton, RepairNotice } from './RepairTool';

export function RebuildDatabase(): ReactElement {
  const [step, setStep] = useState<'ready' | 'running' | 'done'>('ready');

  const run = (): void => {
    setStep('running');
    // The worker has been told of each table that couldn't be rebuilt.
    rebuild.promise().then(
      () => setStep('done'),
      () => setStep('ready'),
    );
  };

  // No timer leads back from here, so the notice stays until the component is mounted anew.
  if (step === 'done') {
    return (
      <RepairNotice text="Successfully rebuilt database. If problems persist, please use Clear & Resync App Data." />
    );
  }
  return (
    <RepairButton
      label="Rebuild Database"
      icon={<SyncProblemOutlined />}
      disabled={step === 'running'}
      onClick={run}
    />
  );
}
