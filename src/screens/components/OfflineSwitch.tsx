/*
 * Draws the button that switches offline mode and, for two seconds after a press, a hint above it.
 * The mode itself belongs to the caller, who passes it in and changes it through `toggleOffline`;
 * only the hint is kept here.
 */
import Wifi from '@mui/icons-material/Wifi';
import WifiOff from '@mui/icons-material/WifiOff';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import { type ReactElement, useEffect, useState } from 'react';
import { page } from '../../ui/theme';

const HINT_TIME = 2000;

/**
 * Placed against the box around the button and out of the flow, so the row doesn't move when the
 * hint comes or goes.
 */
const hintAbove = {
  position: 'absolute',
  right: 0,
  bottom: '100%',
  px: 1,
  borderRadius: page.radius,
  bgcolor: page.notice,
  color: page.onNotice,
  fontSize: page.small,
  whiteSpace: 'nowrap',
};

interface OfflineSwitchProps {
  offline: boolean;
  toggleOffline(): void;
}

/** Says for a moment what it has done. */
export function OfflineSwitch({ offline, toggleOffline }: OfflineSwitchProps): ReactElement {
  const [hint, setHint] = useState('');
  // A changed hint clears the old timer and starts anew: a second press after 1.5 seconds still
  // shows its own hint for the full two.
  useEffect(() => {
    const end = setTimeout(setHint, HINT_TIME, '');
    return () => clearTimeout(end);
  }, [hint]);
  const press = (): void => {
    // `offline` is still the mode before the press, so true means that it is now being switched
    // off.
    setHint(offline ? 'Disabled offline mode' : 'Enabled offline mode');
    toggleOffline();
  };
  return (
    <Box sx={{ position: 'relative' }}>
      <Button
        startIcon={offline ? <WifiOff /> : <Wifi />}
        aria-pressed={offline}
        onClick={press}
        sx={offline ? { bgcolor: page.accentGround } : { color: 'text.secondary' }}
      >
        Offline mode
      </Button>
      {hint && (
        <Box role="tooltip" sx={hintAbove}>
          {hint}
        </Box>
      )}
    </Box>
  );
}
