import Box from '@mui/material/Box';
import Paper from '@mui/material/Paper';
import type { ReactElement } from 'react';
import { FixedFooterIconsOnly } from '../components/FixedFooterIconsOnly';

/** The form in the middle of the page, and the buttons at its foot. */
export const LoginPage = ({ loginForm }: { loginForm: ReactElement }): ReactElement => (
  <Box sx={{ height: '100%', overflowY: 'auto' }}>
    <Paper>{loginForm}</Paper>
    <FixedFooterIconsOnly showUpdates showOffline />
  </Box>
);
