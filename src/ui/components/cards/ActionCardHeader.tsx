/*
 * Lays out a header row: left actions, a title, then a right-hand group that ends with an optional
 * overflow menu. Both action lists go through one function that lets finished elements pass and
 * turns descriptions into icon buttons with tooltips.
 */
import Box, { type BoxProps } from '@mui/material/Box';
import IconButton, { type IconButtonProps } from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import Typography, { type TypographyProps } from '@mui/material/Typography';
import { isValidElement, type ReactElement, type ReactNode } from 'react';
import { joinSx } from '../sx';
import { ActionGroup } from '../ui/ActionGroup';
import { CardMenu, type DescribedAction } from './CardMenu';

/** A finished element, or what to make a button of. */
export type CardAction =
  ReactElement | (DescribedAction & Omit<IconButtonProps, keyof DescribedAction>);

/**
 * The native `title` of a box is a plain string, so it is left out to let any node stand there.
 */
export interface ActionCardHeaderProps extends Omit<BoxProps, 'title'> {
  title?: ReactNode;
  variant?: TypographyProps['variant'];
  leftActions?: readonly CardAction[];
  rightActions?: readonly CardAction[];
  menuActions?: readonly DescribedAction[];
  /** Stands before the right actions, and only together with them or the menu. */
  actionButton?: ReactElement;
}

export function ActionCardHeader({
  title,
  variant = 'h6',
  leftActions = [],
  rightActions = [],
  menuActions = [],
  actionButton,
  sx,
  ...header
}: ActionCardHeaderProps): ReactElement {
  // `map` gives a new array, so the push below never touches the caller's list.
  const right = rightActions.map(drawn);
  if (menuActions.length > 0) right.push(<CardMenu key="menu" actions={menuActions} />);
  const row = { display: 'flex', alignItems: 'center', gap: 1, width: '100%' };
  return (
    <Box component="header" sx={joinSx(row, sx)} {...header}>
      <ActionGroup actions={leftActions.map(drawn)} />
      <Typography variant={variant}>{title}</Typography>
      {right.length > 0 && <ActionGroup atEnd actions={[actionButton, ...right]} />}
    </Box>
  );
}

function drawn(action: CardAction): ReactElement {
  // Returned as it is, so its key is the one the caller gave it.
  if (isValidElement(action)) return action;
  // `label` and `icon` are taken out so that they don't reach the button as attributes; the rest,
  // such as `onClick` or `href`, does.
  const { label, icon: Icon, ...button } = action;
  return (
    <Tooltip key={label} title={label}>
      <IconButton size="small" {...button}>
        <Icon sx={{ fontSize: 22 }} />
      </IconButton>
    </Tooltip>
  );
}
