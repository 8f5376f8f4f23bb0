/*
 * Shows a remembered account in one row: the provider's symbol if there is one, the company and
 * username as far as they are given, and a button to remove it.
 */
import Close from '@mui/icons-material/Close';
import Box from '@mui/material/Box';
import IconButton from '@mui/material/IconButton';
import Paper from '@mui/material/Paper';
import Typography from '@mui/material/Typography';
import type { ReactElement } from 'react';
import { MicrosoftLogoSvg } from './MicrosoftLogoSvg';

interface SSOCardProps {
  company?: string;
  username?: string;
  /** Who vouches for the account. */
  provider?: string;
  /** Forgets the account; null leaves the button out. */
  onClose?: (() => void) | null;
}

/** The account with another provider that the device remembers. */
export function SSOCard({
  company,
  username,
  provider,
  onClose = () => {},
}: SSOCardProps): ReactElement {
  // The symbol already names Microsoft, so the text is just 'ravi'; another provider is written
  // out, as in 'mia (Northgate)'.
  const isMicrosoft = provider === 'Microsoft';
  // A default replaces undefined but not null: leaving onClose out still shows the button, with
  // nothing behind it.
  return (
    <Paper variant="outlined" sx={{ display: 'flex', alignItems: 'center', gap: 2, p: 2 }}>
      {isMicrosoft && <MicrosoftLogoSvg style={{ flex: 'none' }} />}
      <Box sx={{ flex: 1, minWidth: 0, overflowWrap: 'anywhere' }}>
        {company && <Typography variant="h2">{company}</Typography>}
        {username && (
          <span>{isMicrosoft || !provider ? username : `${username} (${provider})`}</span>
        )}
      </Box>
      {onClose && (
        <IconButton aria-label="Remove" onClick={onClose}>
          <Close />
        </IconButton>
      )}
    </Paper>
  );
}
