/** The pieces that every settings page is laid out with. */
import Box from '@mui/material/Box';
import Card from '@mui/material/Card';
import MuiDivider from '@mui/material/Divider';
import Stack from '@mui/material/Stack';
import type { SxProps, Theme } from '@mui/material/styles';
import Typography from '@mui/material/Typography';
import type { ReactElement, ReactNode } from 'react';
import { joinSx } from '../../ui/components/sx';

interface BlockProps {
  children?: ReactNode;
  sx?: SxProps<Theme>;
}

/** The card of one settings page. */
export const SettingsSectionContainer = ({ children }: BlockProps): ReactElement => (
  <Box sx={{ width: '100%', maxWidth: 640, mx: 'auto', mb: 2 }}>
    {/* The bar at its foot sticks to the screen, not to the card. */}
    <Card elevation={3} sx={{ pt: 2, overflow: 'visible' }}>
      {children}
    </Card>
  </Box>
);

/** The column in which a page's fields stand. */
export const SettingsColumn = ({ children }: BlockProps): ReactElement => (
  <Stack spacing={2} sx={{ alignItems: 'flex-start', px: 2, pb: 2 }}>
    {children}
  </Stack>
);

/** Fields that belong together; below each other where there is no room. */
export const SideBySide = ({ children }: BlockProps): ReactElement => (
  <Box sx={{ display: 'flex', flexWrap: 'wrap', alignItems: 'end', gap: 2 }}>{children}</Box>
);

interface SettingsHeadingProps extends BlockProps {
  icon?: ReactElement;
}

export const SettingsHeading = ({ icon, children }: SettingsHeadingProps): ReactElement => (
  <Typography
    component="h2"
    variant="h2"
    sx={{ display: 'flex', alignItems: 'flex-start', gap: 1, m: 0 }}
  >
    {icon}
    {children}
  </Typography>
);

export const FieldLabel = ({ children, sx }: BlockProps): ReactElement => (
  <Typography component="h3" variant="h4" sx={joinSx({ flexGrow: 1, m: 0, mt: 2 }, sx)}>
    {children}
  </Typography>
);

interface FlexFieldProps extends BlockProps {
  label: ReactNode;
  field: ReactElement;
}

/** A label with its switch at the end of the row. */
export const FlexField = ({ label, field, sx }: FlexFieldProps): ReactElement => (
  <Box sx={joinSx({ display: 'flex', alignItems: 'center', gap: 2, width: '100%' }, sx)}>
    <FieldLabel sx={{ mt: 0 }}>{label}</FieldLabel>
    <Box sx={{ flex: 'none' }}>{field}</Box>
  </Box>
);

export const Divider = ({ sx }: BlockProps): ReactElement => (
  <MuiDivider flexItem sx={joinSx({ width: '100%', my: 2 }, sx)} />
);
