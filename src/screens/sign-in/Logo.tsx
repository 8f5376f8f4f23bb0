import Box from '@mui/material/Box';
import type { ReactElement } from 'react';
import { QuillavenLogoSymbol } from '../components/QuillavenLogoSymbol';

/** A low screen keeps its room for the form. */
const height = 'clamp(56px, 36dvh - 150px, 120px)';

/** Logos are made for white paper. */
const paper = { maxWidth: 230, maxHeight: height, px: 2, py: 1, borderRadius: 1, bgcolor: 'white' };

/** The company's logo, or the app's own. Both take the same room, so nothing moves when one arrives. */
export const Logo = ({ url }: { url?: string }): ReactElement => (
  <Box sx={{ display: 'grid', placeItems: 'center', height }}>
    {url ? (
      <Box component="img" src={url} alt="" sx={paper} />
    ) : (
      <QuillavenLogoSymbol sx={{ maxHeight: height }} />
    )}
  </Box>
);
