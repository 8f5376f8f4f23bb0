/*
 * Stacks a toolbar and a section in a column that scrolls by itself, which is what lets a sticky
 * toolbar stay in view.
 */
import Box from '@mui/material/Box';
import type { ReactElement, ReactNode } from 'react';
import { PanelToolbar, type PanelToolbarProps } from './PanelToolbar';

export interface PanelPageProps {
  children?: ReactNode;
  /** Stands in place of the usual toolbar. */
  toolbarComponent?: ReactElement;
  /**
   * Has no effect beside toolbarComponent, which is drawn even when this is false.
   */
  showToolbar?: boolean;
  ToolbarProps?: PanelToolbarProps;
  contentPadding?: boolean;
  /**
   * Takes the viewport's height less --keyboard, or less 0px where that is unset; otherwise the
   * page fills its parent.
   */
  fullScreen?: boolean;
}

/** A scrolling page, as drawers show it. */
export function PanelPage({
  children,
  toolbarComponent,
  showToolbar = true,
  ToolbarProps,
  contentPadding = true,
  fullScreen = false,
}: PanelPageProps): ReactElement {
  return (
    <Box
      sx={{
        display: 'flex',
        flexDirection: 'column',
        height: fullScreen ? 'calc(100dvh - var(--keyboard, 0px))' : '100%',
        overflowY: 'auto',
        bgcolor: 'bodyBackground.main',
      }}
    >
      {toolbarComponent ?? (showToolbar && <PanelToolbar {...ToolbarProps} />)}
      <Box component="section" sx={{ p: contentPadding ? 2 : 0 }}>
        {children}
      </Box>
    </Box>
  );
}
