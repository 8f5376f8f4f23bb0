import { createTheme, type Theme } from '@mui/material/styles';
import type { CSSProperties } from 'react';

declare module '@mui/material/styles' {
  interface TypographyVariants {
    body2semibold: CSSProperties;
  }
  interface TypographyVariantsOptions {
    body2semibold?: CSSProperties;
  }
  interface Palette {
    bodyBackground: { main: string };
    textPrimary: { main: string };
  }
  interface PaletteOptions {
    bodyBackground?: { main: string };
    textPrimary?: { main: string };
  }
}
declare module '@mui/material/Typography' {
  interface TypographyPropsVariantOverrides {
    body2semibold: true;
  }
}
declare module '@mui/material/Paper' {
  interface PaperPropsVariantOverrides {
    flatGrey: true;
  }
}

/**
 * The page's own custom properties, so that these components look like everything around them, by
 * day and by night and in the company's colour. The values here serve a page without any.
 */
export const page = {
  fill: 'var(--fill, #0b6fb8)',
  onFill: 'var(--on-fill, #fff)',
  accent: 'var(--accent, #0b63a5)',
  ground: 'var(--ground, #f3f5f7)',
  surface: 'var(--surface, #fff)',
  raised: 'var(--raised, #fff)',
  sunken: 'var(--sunken, #eef1f4)',
  text: 'var(--text, #18222c)',
  quietText: 'var(--quiet-text, #55616e)',
  line: 'var(--line, #dfe4e9)',
  accentGround: 'var(--accent-ground, #e8f1f8)',
  danger: 'var(--danger, #b3261e)',
  dangerGround: 'var(--danger-ground, #fbe9e7)',
  warning: 'var(--warning, #8a4b00)',
  warningGround: 'var(--warning-ground, #fdf0dd)',
  success: 'var(--success, #1d6b3c)',
  successGround: 'var(--success-ground, #e3f4e8)',
  tap: 'var(--tap, 48px)',
  radius: 'var(--radius, 14px)',
  typeface: 'var(--typeface, Outfit, sans-serif)',
};

const heading = (fontSize: string, fontWeight = 600) => ({ fontSize, fontWeight, lineHeight: 1.3 });

/** The text's colour, thinned out. */
const faint = (percent: number): string =>
  `color-mix(in srgb, ${page.text} ${percent}%, transparent)`;

const alert = (color: string, backgroundColor: string) => ({
  backgroundColor,
  color: page.text,
  '& .MuiAlert-icon': { color },
});

/** The hidden input of a tick box takes the taps for all of it, whatever size the page gives inputs. */
const hiddenInput = (width: string) => ({ '& input[type="checkbox"]': { width, height: '100%' } });

export const theme = createTheme({
  cssVariables: { nativeColor: true, disableCssColorScheme: true },
  palette: {
    primary: { main: page.accent },
    info: { main: page.accent },
    error: { main: page.danger },
    warning: { main: page.warning },
    success: { main: page.success },
    text: { primary: page.text, secondary: page.quietText },
    background: { default: page.ground, paper: page.surface },
    action: {
      active: page.quietText,
      hover: faint(5),
      selected: faint(8),
      focus: faint(12),
      disabled: faint(35),
      disabledBackground: faint(12),
    },
    divider: page.line,
    bodyBackground: { main: page.ground },
    textPrimary: { main: page.text },
  },
  shape: { borderRadius: page.radius },
  typography: {
    fontFamily: page.typeface,
    h1: heading('1.75rem'),
    h2: heading('1.25rem'),
    h3: heading('1.125rem'),
    h4: heading('1rem'),
    h5: heading('1rem'),
    h6: heading('1rem', 500),
    body2semibold: { ...heading('0.875rem'), fontFamily: page.typeface },
    button: { fontSize: '1rem', fontWeight: 600, textTransform: 'none' },
  },
  components: {
    MuiAlert: {
      styleOverrides: {
        root: {
          '&.MuiAlert-colorInfo': alert(page.accent, page.accentGround),
          '&.MuiAlert-colorSuccess': alert(page.success, page.successGround),
          '&.MuiAlert-colorWarning': alert(page.warning, page.warningGround),
          '&.MuiAlert-colorError': alert(page.danger, page.dangerGround),
        },
      },
    },
    MuiButton: {
      defaultProps: { disableElevation: true },
      styleOverrides: {
        root: { minHeight: page.tap },
      },
      variants: [
        {
          props: { variant: 'contained', color: 'primary' },
          style: { backgroundColor: page.fill, color: page.onFill },
        },
      ],
    },
    MuiCheckbox: { styleOverrides: { root: hiddenInput('100%') } },
    MuiSwitch: { styleOverrides: { switchBase: hiddenInput('300%') } },
    MuiIconButton: { styleOverrides: { root: { minWidth: page.tap, minHeight: page.tap } } },
    MuiOutlinedInput: { styleOverrides: { notchedOutline: { borderColor: faint(28) } } },
    MuiPopover: { styleOverrides: { paper: { backgroundColor: page.raised } } },
    MuiPaper: {
      styleOverrides: { root: { backgroundImage: 'none' } },
      variants: [{ props: { variant: 'flatGrey' }, style: { backgroundColor: page.sunken } }],
    },
  },
});

/** The theme with other colours and layers in it, also for components that ask for its variables. */
export function themeWith(
  theme: Theme,
  changes: { palette?: Partial<Theme['palette']>; zIndex?: Partial<Theme['zIndex']> },
): Theme {
  const values = {
    palette: { ...theme.palette, ...changes.palette },
    zIndex: { ...theme.zIndex, ...changes.zIndex },
  };
  return { ...theme, ...values, vars: Object.assign({}, theme.vars, values) };
}
