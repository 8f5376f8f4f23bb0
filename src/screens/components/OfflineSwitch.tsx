import Wifi from '@mui/icons-material/Wifi';
import WifiOff from '@mui/icons-material/WifiOff';
import Button from '@mui/material/Button';
import Tooltip from '@mui/material/Tooltip';
import { type ReactElement, useState } from 'react';
import { page } from '../../ui/theme';

const HINT_TIME = 2000;

interface OfflineSwitchProps {
  offline: boolean;
  toggleOffline(): void;
}

/** Says for a moment what it has done. */
export function OfflineSwitch({ offline, toggleOffline }: OfflineSwitchProps): ReactElement {
  const [open, setOpen] = useState(false);
  const [hint, setHint] = useState('Offline mode enabled');
  const press = (): void => {
    setOpen(true);
    setHint(offline ? 'Disabled offline mode' : 'Enabled offline mode');
    toggleOffline();
    setTimeout(setOpen, HINT_TIME, false);
  };
  return (
    <Tooltip
      title={hint}
      open={open}
      onOpen={() => setOpen(true)}
      onClose={() => setOpen(false)}
      placement="top"
      describeChild
      disableHoverListener
    >
      <Button
        startIcon={offline ? <WifiOff /> : <Wifi />}
        aria-pressed={offline}
        onClick={press}
        sx={offline ? { bgcolor: page.accentGround } : { color: 'text.secondary' }}
      >
        Offline mode
      </Button>
    </Tooltip>
  );
}
