/*
 * Wraps a screen in a theme that is built on the one around it, adding the app's own colours and a
 * plain text size of 15 pixels. The baseline styles reach just what is inside the wrapper.
 */
import ScopedCssBaseline from '@mui/material/ScopedCssBaseline';
import { type Theme, ThemeProvider } from '@mui/material/styles';
import type { ReactElement, ReactNode } from 'react';
import { themeWith } from '../ui/theme';

/** Each part of the app has its colour, on its tile and wherever it is named. */
const colours = {
  moduleForms: { main: '#a2d165' },
  moduleJobs: { main: '#f1665e' },
  moduleAssets: { main: '#b14c82' },
  moduleResources: { main: '#f39453' },
  moduleContacts: { main: '#51bae6' },
  moduleAccounts: { main: '#8457a6' },
  moduleDiary: { main: '#ad97b5' },
  moduleSales: { main: '#7988eb' },
  moduleWorkflows: { main: '#33b8b0' },
  moduleUsers: { main: '#ba7bb0' },
  outlinedHoverBackground: { main: '#0093EF08' },
  divider: 'light-dark(#E1E1F550, #E1E1F51C)',
  white: '#fff',
  black: '#000',
};

/**
 * Lets typed code read these colours from the palette. `divider` is left out because the library's
 * palette already declares it.
 */
declare module '@mui/material/styles' {
  interface Palette extends Omit<typeof colours, 'divider'> {}
}

const PLAIN_TEXT = 15;
/**
 * 15 / 16 gives 0.9375rem, so text grows with the root font size.
 */
const plainText = { fontSize: `${PLAIN_TEXT / 16}rem` };

/**
 * The provider calls this with the outer theme. `typography` comes after the spread and so
 * replaces that of `themeWith` whole.
 */
function appTheme(frame: Theme): Theme {
  const { typography } = frame;
  return {
    ...themeWith(frame, { palette: colours }),
    typography: {
      ...typography,
      fontSize: PLAIN_TEXT,
      body1: { ...typography.body1, ...plainText },
      body2: { ...typography.body2, ...plainText },
      subtitle1: { ...typography.subtitle1, ...plainText },
      subtitle2: { ...typography.subtitle2, ...plainText, fontWeight: 500 },
    },
  };
}

/** Gives a screen of the app its colours and type. */
export function AppTheme({ children }: { children?: ReactNode }): ReactElement {
  return (
    <ThemeProvider theme={appTheme}>
      <ScopedCssBaseline sx={{ height: '100%' }}>{children}</ScopedCssBaseline>
    </ThemeProvider>
  );
}
