/*
 * Lays out a bar in a fixed order: left actions, prologue and title, slot, right actions.
 * BackPaperToolbar only puts a back button before the left actions and leaves the rest to
 * PaperToolbar. Inside a dialog the title also takes part in focus and naming, through the ref
 * from useDialogTitle.
 */
import ChevronLeft from '@mui/icons-material/ChevronLeft';
import Box from '@mui/material/Box';
import IconButton from '@mui/material/IconButton';
import Paper, { type PaperProps } from '@mui/material/Paper';
import Typography, { type TypographyProps } from '@mui/material/Typography';
import type { ElementType, ReactElement, ReactNode } from 'react';
import { breakLongWords, joinSx } from '../sx';
import { ActionGroup } from './ActionGroup';
import { useDialogTitle } from './useDialogTitle';

/**
 * The HTML attributes of these two names hold strings, so they are omitted to let nodes take their
 * place.
 */
export interface PaperToolbarProps extends Omit<PaperProps, 'title' | 'slot'> {
  /** A small line above the title. */
  prologue?: ReactNode;
  title?: ReactNode;
  /**
   * Spread after the defaults, so a component or variant given here replaces h2.
   */
  TitleProps?: TypographyProps & { component?: ElementType };
  leftActions?: readonly ReactElement[];
  /** Stands after the title. */
  slot?: ReactNode;
  rightActions?: readonly ReactElement[];
}

/** A bar with actions at both ends and a title between them. */
export default function PaperToolbar({
  prologue,
  title,
  TitleProps,
  leftActions = [],
  slot,
  rightActions = [],
  sx,
  ...paper
}: PaperToolbarProps): ReactElement {
  // Without a title no heading receives this ref, and the hook's effect then returns early.
  const titleRef = useDialogTitle(title);
  const row = { display: 'flex', alignItems: 'center', gap: 1, mb: 1 };
  return (
    <Paper component="nav" elevation={0} square sx={joinSx(row, sx)} {...paper}>
      <ActionGroup actions={leftActions} />
      {(prologue || title) && (
        <Box sx={{ minWidth: 0, ...breakLongWords }}>
          {prologue && (
            <Typography component="h3" variant="caption">
              {prologue}
            </Typography>
          )}
          {title && (
            <Typography ref={titleRef} component="h2" variant="h2" {...TitleProps}>
              {title}
            </Typography>
          )}
        </Box>
      )}
      {slot}
      <ActionGroup atEnd actions={rightActions} />
    </Paper>
  );
}

/**
 * The click event is not handed on, so a handler with optional parameters doesn't receive it by
 * accident.
 */
export function BackButton({ onClick }: { onClick?(): void }): ReactElement {
  return (
    <IconButton aria-label="Back" size="large" color="inherit" onClick={() => onClick?.()}>
      <ChevronLeft fontSize="inherit" />
    </IconButton>
  );
}

export interface BackPaperToolbarProps extends PaperToolbarProps {
  onBack?(): void;
}

export function BackPaperToolbar({
  onBack,
  leftActions = [],
  ...toolbar
}: BackPaperToolbarProps): ReactElement {
  // It needs a key because it becomes an item of an array.
  const back = <BackButton key="back" onClick={onBack} />;
  return <PaperToolbar leftActions={[back, ...leftActions]} {...toolbar} />;
}
