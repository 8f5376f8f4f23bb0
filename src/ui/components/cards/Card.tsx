/*
 * Draws a framed card with a header row and content that can be folded away. Folding is state of
 * the card itself, while selection belongs to the caller: the checkbox only reports a change and
 * shows what `selected` says. The fold button is handed to the header as one more right action.
 */
import UnfoldLess from '@mui/icons-material/UnfoldLess';
import UnfoldMore from '@mui/icons-material/UnfoldMore';
import Box, { type BoxProps } from '@mui/material/Box';
import Checkbox from '@mui/material/Checkbox';
import Divider from '@mui/material/Divider';
import Paper, { type PaperProps } from '@mui/material/Paper';
import { type ChangeEvent, type ElementType, type ReactElement, useState } from 'react';
import { joinSx } from '../sx';
import { ActionCardHeader, type ActionCardHeaderProps, type CardAction } from './ActionCardHeader';

type HeaderParts = 'title' | 'leftActions' | 'rightActions' | 'menuActions';

/**
 * `title` and `onSelect` are left out of the box's props because both have other meanings and
 * types there.
 */
export interface CardProps
  extends Omit<BoxProps, 'title' | 'onSelect'>,
    Pick<ActionCardHeaderProps, HeaderParts> {
  selectable?: boolean;
  selected?: boolean;
  onSelect?(selected: boolean, event: ChangeEvent<HTMLInputElement>): void;
  collapsible?: boolean;
  /**
   * Read on the first render only; a later change doesn't fold or unfold the card.
   */
  defaultExpanded?: boolean;
  /** A line between header and content. */
  divider?: boolean;
  component?: ElementType;
  CardHeaderProps?: Partial<ActionCardHeaderProps>;
  /**
   * Replaces the default as a whole, so the `flatGrey` variant is lost unless it is given again.
   */
  PaperProps?: PaperProps;
}

/** One entry of a list of cards. */
export function Card({
  title,
  children,
  leftActions,
  rightActions = [],
  menuActions,
  selectable = false,
  selected = false,
  onSelect,
  collapsible = false,
  defaultExpanded = true,
  divider = false,
  component = 'li',
  CardHeaderProps,
  PaperProps = { variant: 'flatGrey' },
  sx,
  ...outer
}: CardProps): ReactElement {
  const [expanded, setExpanded] = useState(defaultExpanded);
  const toggle: CardAction = {
    label: expanded ? 'Collapse' : 'Expand',
    icon: expanded ? UnfoldLess : UnfoldMore,
    onClick: () => setExpanded(!expanded),
  };
  // The checkbox stops its click so that an `onClick` on the outer box doesn't run too.
  // `CardHeaderProps` is spread last and wins: `rightActions` in it would replace the list that
  // holds the fold button. Folding unmounts the children, so state they keep is lost.
  return (
    <Box component={component} sx={joinSx({ listStyle: 'none' }, sx)} {...outer}>
      <Paper {...PaperProps}>
        <Box sx={{ display: 'flex', alignItems: 'center', px: 2, py: 1 }}>
          {selectable && (
            <Checkbox
              checked={selected}
              onChange={(event, checked) => onSelect?.(checked, event)}
              onClick={(tap) => tap.stopPropagation()}
              slotProps={{ input: { 'aria-label': 'Select' } }}
            />
          )}
          <ActionCardHeader
            title={title}
            leftActions={leftActions}
            rightActions={collapsible ? [toggle, ...rightActions] : rightActions}
            menuActions={menuActions}
            {...CardHeaderProps}
          />
        </Box>
        {expanded && divider && <Divider />}
        {expanded && <Box sx={{ p: 2, pt: divider ? 2 : 0 }}>{children}</Box>}
      </Paper>
    </Box>
  );
}
