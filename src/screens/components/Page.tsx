import Box from '@mui/material/Box';
import type { ReactElement, ReactNode } from 'react';
import { FixedFooter, type FixedFooterProps } from './FixedFooter';
import { FixedToolbar, type FixedToolbarProps } from './FixedToolbar';

interface PageProps {
  children?: ReactNode;
  /** Stands in place of the usual toolbar. */
  toolbarComponent?: ReactElement;
  /** Stands in place of the usual footer. */
  footerComponent?: ReactElement;
  showToolbar?: boolean;
  showFooter?: boolean;
  ToolbarProps?: FixedToolbarProps;
  FooterProps?: FixedFooterProps;
  contentPadding?: boolean;
  /** As tall as the screen; otherwise as tall as its container. */
  fullScreen?: boolean;
}

/** The frame of a screen. */
export function Page({
  children,
  toolbarComponent,
  footerComponent,
  showToolbar = true,
  showFooter = true,
  ToolbarProps,
  FooterProps,
  contentPadding = true,
  fullScreen = false,
}: PageProps): ReactElement {
  const column = {
    display: 'flex',
    flexDirection: 'column',
    height: fullScreen ? 'calc(100dvh - var(--keyboard, 0px))' : '100%',
    overflowY: 'auto',
    bgcolor: 'bodyBackground.main',
  };
  return (
    <Box sx={column}>
      {toolbarComponent ?? (showToolbar && <FixedToolbar {...ToolbarProps} />)}
      <Box component="main" sx={{ p: contentPadding ? 2 : 0 }}>
        {children}
      </Box>
      {footerComponent ?? (showFooter && <FixedFooter {...FooterProps} />)}
    </Box>
  );
}
