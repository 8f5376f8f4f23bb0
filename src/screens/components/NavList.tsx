import Box, { type BoxProps } from '@mui/material/Box';
import Card from '@mui/material/Card';
import List from '@mui/material/List';
import ListItem, { type ListItemProps } from '@mui/material/ListItem';
import ListItemButton from '@mui/material/ListItemButton';
import ListItemIcon from '@mui/material/ListItemIcon';
import ListItemText from '@mui/material/ListItemText';
import { Children, type ReactElement, useEffect, useRef, useState } from 'react';
import { Link } from 'react-router';
import { breakLongWords, joinSx } from '../../ui/components/sx';

interface NavListProps extends Omit<BoxProps, 'title'> {
  /** Stands above the rows. */
  title?: ReactElement;
  /** `NavListItem`s. */
  items: readonly ReactElement[];
  ariaLabel: string;
}

/** Rows that are drawn together. */
const GROUP = 50;
/** About how high a row is before it has been drawn, in pixels. */
const ROW_HEIGHT = 50;

const groupsOf = <Row,>(rows: readonly Row[]): Row[][] =>
  Array.from({ length: Math.ceil(rows.length / GROUP) }, (_, place) =>
    rows.slice(place * GROUP, (place + 1) * GROUP),
  );

/** A card of ways to go, thousands of them if need be: only those near the screen are drawn. */
export function NavList({ title, items, ariaLabel, sx, ...block }: NavListProps): ReactElement {
  return (
    <Box sx={joinSx({ width: '100%', maxWidth: 640, mx: 'auto', mb: 2 }, sx)} {...block}>
      <Card elevation={3} sx={{ width: '100%' }}>
        <nav aria-label={ariaLabel}>
          {title}
          {groupsOf(items).map((rows, place) => (
            <NearbyRows key={place} isFirst={place === 0} rows={rows} />
          ))}
        </nav>
      </Card>
    </Box>
  );
}

/** Keeps the room of its rows while they are far from the screen. */
function NearbyRows({ rows, isFirst }: { rows: ReactElement[]; isFirst: boolean }): ReactElement {
  const list = useRef<HTMLUListElement>(null);
  const [room, setRoom] = useState(isFirst ? undefined : rows.length * ROW_HEIGHT);
  useEffect(() => {
    const sight = new IntersectionObserver(
      (changes) => {
        const { isIntersecting, boundingClientRect } = changes.at(-1) as IntersectionObserverEntry;
        if (isIntersecting) setRoom(undefined);
        else if (boundingClientRect.height > 0) setRoom(boundingClientRect.height);
      },
      { scrollMargin: '100%' },
    );
    sight.observe(list.current as HTMLUListElement);
    return () => sight.disconnect();
  }, []);
  return (
    <List ref={list} disablePadding style={{ height: room }}>
      {room === undefined && Children.toArray(rows)}
    </List>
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
        <ListItemText primary={title} sx={breakLongWords} />
        {rightIcon}
      </ListItemButton>
    </ListItem>
  );
}
