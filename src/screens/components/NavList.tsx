import Box, { type BoxProps } from '@mui/material/Box';
import Card from '@mui/material/Card';
import List from '@mui/material/List';
import ListItem, { type ListItemProps } from '@mui/material/ListItem';
import ListItemButton from '@mui/material/ListItemButton';
import ListItemIcon from '@mui/material/ListItemIcon';
import ListItemText from '@mui/material/ListItemText';
import { Children, type ReactElement } from 'react';
import { Link } from 'react-router';
import { joinSx } from '../../ui/components/sx';

interface NavListProps extends Omit<BoxProps, 'title'> {
  /** Stands above the rows. */
  title?: ReactElement;
  /** `NavListItem`s. */
  items: readonly ReactElement[];
  ariaLabel: string;
}

/** A card of ways to go. */
export function NavList({ title, items, ariaLabel, sx, ...block }: NavListProps): ReactElement {
  return (
    <Box sx={joinSx({ width: '100%', maxWidth: 640, mx: 'auto', mb: 2 }, sx)} {...block}>
      <Card elevation={3} sx={{ width: '100%' }}>
        <nav aria-label={ariaLabel}>
          {title}
          <List disablePadding>{Children.toArray(items)}</List>
        </nav>
      </Card>
    </Box>
  );
}

interface NavListItemProps extends Omit<ListItemProps, 'title'> {
  /** A route of the screens' router. */
  to?: string;
  leftIcon?: ReactElement;
  title: string;
  rightIcon?: ReactElement;
  compact?: boolean;
}

export function NavListItem({
  to,
  leftIcon,
  title,
  rightIcon,
  compact = false,
  ...row
}: NavListItemProps): ReactElement {
  // The older pages' router leaves links of this class alone.
  const link = to === undefined ? {} : { component: Link, to, className: 'external' };
  return (
    <ListItem disablePadding divider {...row}>
      <ListItemButton {...link} sx={{ py: compact ? 1 : 2, '&:hover': { bgcolor: 'transparent' } }}>
        {leftIcon && <ListItemIcon>{leftIcon}</ListItemIcon>}
        <ListItemText primary={title} />
        {rightIcon}
      </ListItemButton>
    </ListItem>
  );
}
