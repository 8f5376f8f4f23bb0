import Box from '@mui/material/Box';
import type { ReactElement } from 'react';
import { QuillavenLogoSymbol } from '../components/QuillavenLogoSymbol';

/** The company's logo, or the app's own. Both take the same room, so nothing moves when one arrives. */
export const Logo = ({ url }: { url?: string }): ReactElement => (
  <Box sx={{ display: 'grid', placeItems: 'center', height: 120 }}>
    {url ? (
      <Box component="img" src={url} alt="" sx={{ maxWidth: 230, maxHeight: 120 }} />
    ) : (
      <QuillavenLogoSymbol />
    )}
  </Box>
);
