/*
 * Sends the app's logs with the worker's notes, and lets a running submission be aborted with the
 * same button. The state lives outside the component, in `logs`, and is read again at each
 * "logs.changed" event. Text is progress while it runs and a failure afterwards.
 */
import UploadOutlined from '@mui/icons-material/UploadOutlined';
import { type ReactElement, useEffect, useState, useSyncExternalStore } from 'react';
import { logs } from '../../../api/repair/submit-logs';
import { LabelledInput } from '../../../ui/components/forms/elements/LabelledInput';
import { RepairButton, RepairNotice, RepairProgress } from './RepairTool';

export function SubmitLogs(): ReactElement {
  const [notes, setNotes] = useState('');
  const { isRunning, text, hasArrived } = useSyncExternalStore(onChange, () => logs.state);
  // The empty list keeps this to the mount; otherwise it would run after every redraw.
  useEffect(() => logs.forgetOutcome(), []);

  if (hasArrived) return <RepairNotice text="Successfully submitted logs for review." />;
  return (
    <>
      <LabelledInput
        label="Notes"
        fullWidth
        multiline
        rows={4}
        value={notes}
        onChange={({ target }) => setNotes(target.value)}
      />
      <RepairButton
        label={isRunning ? 'Abort' : 'Submit Logs'}
        icon={<UploadOutlined />}
        onClick={() => (isRunning ? logs.abort() : void logs.submit(notes))}
      />
      {isRunning && <RepairProgress text={text} />}
      {!isRunning && text && <RepairNotice failed text={text} />}
    </>
  );
}

/**
 * Stands outside the component to stay the same function, as React would subscribe anew for a
 * different one.
 */
function onChange(drawAgain: () => void): () => void {
  window.addEventListener('logs.changed', drawAgain);
  return () => window.removeEventListener('logs.changed', drawAgain);
}
