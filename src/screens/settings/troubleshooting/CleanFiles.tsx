/*
 * Runs the file clean-up and shows a button, its progress or its outcome in the same place. A
 * progress that isn't undefined means that it is running; the notice goes away after a while and
 * the button returns.
 */
import DeleteSweepOutlined from '@mui/icons-material/DeleteSweepOutlined';
import { type ReactElement, useState } from 'react';
import { cleanFiles } from '../../../api/repair/clean-files';
import { RepairButton, RepairNotice, RepairProgress } from './RepairTool';
import { useNotice } from './useNotice';

export function CleanFiles(): ReactElement {
  const [progress, setProgress] = useState<number>();
  const [notice, setNotice] = useNotice<{ text: string; failed?: boolean }>();

  const clean = async (): Promise<void> => {
    try {
      await cleanFiles(setProgress);
      setNotice({ text: 'Successfully cleaned files.' });
    } catch (failure) {
      setNotice({ text: (failure as Error).message, failed: true });
    }
    setProgress(undefined);
  };

  if (progress !== undefined) {
    // At 0 the text has no figure; at 40 it ends in " 40%".
    const share = progress > 0 ? ` ${progress}%` : '';
    return <RepairProgress text={`Cleaning up files${share}`} value={progress} />;
  }
  if (notice) return <RepairNotice {...notice} />;
  return <RepairButton label="Clean Files" icon={<DeleteSweepOutlined />} onClick={clean} />;
}
