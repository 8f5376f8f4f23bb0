/*
 * Draws a square, tappable tile with an icon, a caption and an optional badge. `ModuleIcon` picks
 * one of two icon frames, plain or in a circle, and wraps it in a badge when there is something to
 * count. Colours left out reach the frames as undefined, so the frames' own defaults apply. Both
 * frames are exported and also work without a tile.
 */
import Badge from '@mui/material/Badge';
import Box, { type BoxProps } from '@mui/material/Box';
import Card from '@mui/material/Card';
import CardActionArea from '@mui/material/CardActionArea';
import Typography from '@mui/material/Typography';
import type { ComponentType, MouseEvent, ReactElement } from 'react';
import { joinSx } from '../../ui/components/sx';

export interface ModuleIconProps {
  title?: string;
  /**
   * The component itself, not an element: the tile creates the element. The frames below take a
   * finished element instead.
   */
  icon: ComponentType;
  /** Colours are names of the theme's palette, such as "moduleForms.main". */
  iconColor?: string;
  /** Of the circle behind the icon. */
  iconBackgroundColor?: string;
  /**
   * The standard look has no circle, so `iconBackgroundColor` counts only with "circular".
   */
  iconBackground?: 'standard' | 'circular';
  /** Dimmed, and taps do nothing. */
  disabled?: boolean;
  /**
   * Zero and empty text show no badge. MUI caps the number it draws at 99, so 120 appears as
   * "99+", while the label for screen readers still says 120.
   */
  badge?: number | string;
  onClick?(event: MouseEvent): void;
}

/**
 * Moves the badge inwards from the corner of the icon. The sizes in `em` let it grow with its
 * text.
 */
const badgePlace = {
  '& .MuiBadge-badge': { top: 10, right: 4, minWidth: '1.7em', height: '1.7em', borderRadius: 9 },
};

/** A tile of the main menu. */
export function ModuleIcon({
  title = '',
  icon: Icon,
  iconColor,
  iconBackgroundColor,
  iconBackground = 'standard',
  disabled = false,
  badge,
  onClick,
}: ModuleIconProps): ReactElement {
  const picture =
    iconBackground === 'circular' ? (
      <ModuleIconCircularIcon
        icon={<Icon />}
        color={iconColor}
        backgroundColor={iconBackgroundColor}
      />
    ) : (
      <ModuleIconStandardIcon icon={<Icon />} color={iconColor} />
    );
  return (
    <Card
      elevation={3}
      sx={{
        aspectRatio: '1',
        borderRadius: '6px',
        opacity: disabled ? 0.4 : 1,
      }}
    >
      <CardActionArea
        disabled={disabled}
        onClick={onClick}
        aria-label={badge ? `${badge} ${title}` : undefined}
        sx={{ display: 'flex', flexDirection: 'column', justifyContent: 'center', height: '100%' }}
      >
        {badge ? (
          <Badge badgeContent={badge} color="error" sx={badgePlace}>
            {picture}
          </Badge>
        ) : (
          picture
        )}
        <Typography variant="h6" component="span">
          {title}
        </Typography>
      </CardActionArea>
    </Card>
  );
}

/**
 * The `color` of a Box is left out because here it means a palette name, which goes through `sx`.
 */
interface IconProps extends Omit<BoxProps, 'color'> {
  icon: ReactElement;
  color?: string;
}

export const ModuleIconStandardIcon = ({
  icon,
  color = 'primary.main',
  sx,
  ...box
}: IconProps): ReactElement => (
  <Box
    sx={joinSx({ color }, sx, { display: 'flex', m: 1, '& svg': { fontSize: '2rem' } })}
    {...box}
  >
    {icon}
  </Box>
);

/**
 * `sx` is taken out of the props before the rest is spread, so the spread can't replace the styles
 * of the circle.
 */
export const ModuleIconCircularIcon = ({
  icon,
  backgroundColor = 'outlinedHoverBackground.main',
  color = 'primary.main',
  sx,
  ...box
}: IconProps & { backgroundColor?: string }): ReactElement => (
  <Box
    sx={joinSx(
      {
        display: 'grid',
        placeItems: 'center',
        width: 50,
        height: 50,
        borderRadius: '50%',
        '& svg': { width: 24, height: 24 },
      },
      { bgcolor: backgroundColor, color },
      sx,
    )}
    {...box}
  >
    {icon}
  </Box>
);
