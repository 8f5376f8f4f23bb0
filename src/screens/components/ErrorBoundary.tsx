import ErrorOutlineOutlined from '@mui/icons-material/ErrorOutlineOutlined';
import Stack from '@mui/material/Stack';
import { Component, type ReactNode } from 'react';

interface ErrorBoundaryProps {
  children?: ReactNode;
  /** Shown under the message: a way out of the broken screen. */
  recoverButton?: ReactNode;
  /** Shown in place of message and button. */
  fallback?: ReactNode;
}

/** Keeps a screen that fails while it is drawn from taking the page with it. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError(): { failed: boolean } {
    return { failed: true };
  }

  override render(): ReactNode {
    const { children, recoverButton, fallback } = this.props;
    if (!this.state.failed) return children;
    return (
      fallback ?? (
        <Stack spacing={2} sx={{ maxWidth: 190, mx: 'auto', py: 4, alignItems: 'center' }}>
          <ErrorOutlineOutlined sx={{ fontSize: 30 }} />
          <span>Something went wrong</span>
          {recoverButton}
        </Stack>
      )
    );
  }
}
