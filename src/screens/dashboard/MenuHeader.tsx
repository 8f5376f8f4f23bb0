import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import type { ReactElement } from 'react';
import { page } from '../../ui/theme';
import { QuillavenLogoSymbol } from '../components/QuillavenLogoSymbol';
import { useNSStore } from '../stores/useNSStore';
import { menuColumn } from './menu-column';
import { useCompanyLogo } from './useCompanyLogo';

const band = {
  pt: 'env(safe-area-inset-top)',
  borderBottom: `3px solid ${page.fill}`,
  bgcolor: 'background.paper',
};

const row = { ...menuColumn, display: 'flex', alignItems: 'center', gap: 2 };

/** Wide enough for a greeting beside the logo. */
const WIDE = '(min-width: 392px)';

/** Elsewhere it is there for screen readers alone. */
const greeting = {
  [`@media not ${WIDE}`]: {
    position: 'absolute',
    width: '1px',
    height: '1px',
    overflow: 'hidden',
    clipPath: 'inset(50%)',
  },
};

/** Logos are made for white paper, which shows only in the dark. */
const logoCard = {
  display: 'grid',
  flexShrink: 0,
  placeItems: 'center',
  height: 56,
  mx: 'auto',
  borderRadius: 1,
  bgcolor: 'white',
  '& img': { maxWidth: 112, maxHeight: 40 },
  [`@media ${WIDE}`]: { mr: 0 },
  '@media (prefers-color-scheme: dark)': { px: 1.5 },
};

/** Whose app this is and who uses it. A small phone has room for the first. */
export function MenuHeader(): ReactElement {
  const { userVars, companyVars } = useNSStore(({ session }) => session);
  const { firstName } = userVars;
  const { companyName } = companyVars;
  const logo = useCompanyLogo();
  return (
    <Box component="header" sx={band}>
      <Box sx={row}>
        <Box sx={greeting}>
          <Typography variant="h1">{firstName ? `Hello, ${firstName}` : 'Hello'}</Typography>
          {companyName ? (
            <Typography variant="caption" component="h2" color="textSecondary">
              {String(companyName)}
            </Typography>
          ) : null}
        </Box>
        <Box sx={logoCard}>
          {logo ? (
            <img src={logo} alt="" />
          ) : (
            <QuillavenLogoSymbol sx={{ width: 32, height: 32 }} />
          )}
        </Box>
      </Box>
    </Box>
  );
}
