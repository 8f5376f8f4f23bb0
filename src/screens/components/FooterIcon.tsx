/*
 * Draws one footer button, a picture above a small caption, and sizes the picture by rules for the
 * `svg` inside it.
 */
import Box from '@mui/material/Box';
import ButtonBase from '@mui/material/ButtonBase';
import Typography from '@mui/material/Typography';
import type { MouseEvent, ReactElement } from 'react';

interface FooterIconProps {
  title: string;
  onClick?(event: MouseEvent): void;
  icon?: ReactElement;
  /** An inline picture, painted in one colour; it wins over `icon`. */
  svg?: ReactElement;
}

/**
 * A CSS fill beats a `fill` attribute, so paths take the box's primary colour whatever their own
 * attribute says.
 */
const svgPicture = { '& svg': { height: 24 }, '& path': { fill: 'currentcolor' } };
/**
 * With a root size of 16px this gives 34px, and only the `rem` part grows with larger type.
 */
const iconPicture = { '& svg': { fontSize: 'calc(1rem + 18px)' } };

/** One button of a footer. */
export const FooterIcon = ({ title, onClick, icon, svg }: FooterIconProps): ReactElement => (
  <ButtonBase
    onClick={onClick}
    sx={{
      flexDirection: 'column',
      justifyContent: 'flex-end',
      minWidth: 50,
      minHeight: 50,
    }}
  >
    <Box sx={{ display: 'flex', color: 'primary.main', ...(svg ? svgPicture : iconPicture) }}>
      {svg ?? icon}
    </Box>
    <Typography variant="caption" sx={{ lineHeight: 1.2 }}>
      {title}
    </Typography>
  </ButtonBase>
);
