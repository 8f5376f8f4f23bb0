/*
 * Gives the Material UI components the look of the page around them. The declarations come first,
 * so that the compiler accepts the names this theme adds to the library's. `page` holds references
 * to the page's CSS properties, and the palette, typography and component styles are built from
 * those instead of fixed colours. When the page changes a property, the browser therefore
 * recolours the components without a new theme being made. `themeWith` derives a variant from a
 * finished theme and leaves that one as it was.
 */
import ExpandMore from '@mui/icons-material/ExpandMore';
import { createTheme, type Theme } from '@mui/material/styles';
import type { CSSProperties } from 'react';

/**
 * These interfaces merge with the library's own of the same names. The plain ones describe a
 * finished theme, where the entry is there to read; those ending in `Options` describe what
 * `createTheme` takes, where it may be left out. A new variant or colour needs both, or it can be
 * set but not read, or the other way round.
 */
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
/**
 * The declaration above only types the style in the theme. This one lets `Typography` take
 * "body2semibold" as its `variant`.
 */
declare module '@mui/material/Typography' {
  interface TypographyPropsVariantOverrides {
    body2semibold: true;
  }
}
/**
 * The name has to match the variant under `MuiPaper` below, which holds its style. With only one
 * of the two, the name either doesn't compile or changes nothing.
 */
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
  edge: 'var(--edge, #7d8a97)',
  notice: 'var(--notice, #24303b)',
  onNotice: 'var(--on-notice, #fff)',
  accentGround: 'var(--accent-ground, #e8f1f8)',
  danger: 'var(--danger, #b3261e)',
  dangerGround: 'var(--danger-ground, #fbe9e7)',
  warning: 'var(--warning, #8a4b00)',
  warningGround: 'var(--warning-ground, #fdf0dd)',
  success: 'var(--success, #1d6b3c)',
  successGround: 'var(--success-ground, #e3f4e8)',
  tap: 'var(--tap, 48px)',
  radius: 'var(--radius, 12px)',
  title: 'var(--title, 1.25rem)',
  body: 'var(--body, 1rem)',
  small: 'var(--small, 0.875rem)',
  typeface: 'var(--typeface, Outfit, sans-serif)',
};

/**
 * The size may be any CSS length, also a `calc` or a `var`. In 'calc(0.75rem + 16px)' only the rem
 * part follows the reader's font size: at a root size of 16px it gives 12 + 16 = 28px, at 32px it
 * gives 24 + 16 = 40px. The weight is 600 unless the caller says otherwise, as h6 does with 500.
 */
const heading = (fontSize: string, fontWeight = 600) => ({ fontSize, fontWeight, lineHeight: 1.3 });

/** The text's colour, thinned out. */
const faint = (percent: number): string =>
  `color-mix(in srgb, ${page.text} ${percent}%, transparent)`;

/**
 * Only the icon takes the strong colour. The words keep the page's text colour on the tinted
 * ground, whatever kind of alert it is.
 */
const alert = (color: string, backgroundColor: string) => ({
  backgroundColor,
  color: page.text,
  '& .MuiAlert-icon': { color },
});

/**
 * The library sizes a button's icon by this same selector, on the icon and not on its wrapper. A
 * font size set on the wrapper would lose to it.
 */
const iconBesideText = { '& > *:nth-of-type(1)': { fontSize: '1.25rem' } };

/** The page draws its tick boxes itself; a picture of one over it isn't needed. */
const ownBox = {
  '& input': { position: 'static', width: '1.5rem', height: '1.5rem', opacity: 1 },
  '& svg': { display: 'none' },
};

/**
 * The colours are `var(...)` strings, which JavaScript can't take apart to work out lighter,
 * darker or contrasting ones. `nativeColor` leaves that to the browser's own colour functions;
 * without it, creating the theme would fail on them. `disableCssColorScheme` keeps the theme from
 * setting `color-scheme`, so that stays with the page. The `faint` colours are see-through:
 * hovering lays 5% of the text's colour over whatever is beneath, which darkens under dark text
 * and lightens under light text.
 */
export const theme = createTheme({
  cssVariables: { nativeColor: true, disableCssColorScheme: true },
  palette: {
    primary: { main: page.accent },
    secondary: { main: page.quietText, contrastText: page.surface },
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
    h1: heading('calc(0.75rem + 16px)'),
    h2: heading(page.title),
    h3: heading('calc(0.75rem + 6px)'),
    h4: heading(page.body),
    h5: heading(page.body),
    h6: heading(page.body, 500),
    body2semibold: { ...heading(page.small), fontFamily: page.typeface },
    button: { fontSize: page.body, fontWeight: 600, textTransform: 'none' },
  },
  components: {
    MuiAlert: {
      styleOverrides: {
        icon: { fontSize: '1.375rem' },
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
        startIcon: iconBesideText,
        endIcon: iconBesideText,
      },
      variants: [
        {
          props: { variant: 'contained', color: 'primary' },
          style: { backgroundColor: page.fill, color: page.onFill },
        },
        { props: { variant: 'outlined' }, style: { borderColor: page.edge } },
      ],
    },
    MuiCheckbox: {
      defaultProps: { disableRipple: true },
      styleOverrides: { root: { ...ownBox, marginLeft: -12, padding: 12 } },
    },
    MuiChip: { styleOverrides: { root: { height: 'auto', minHeight: 32, fontSize: page.small } } },
    MuiFormControlLabel: { styleOverrides: { root: { marginLeft: 0 } } },
    MuiIconButton: { styleOverrides: { root: { minWidth: page.tap, minHeight: page.tap } } },
    // A caption stands over its field, as on the older pages.
    MuiInputLabel: {
      defaultProps: { shrink: true },
      styleOverrides: {
        root: {
          position: 'static',
          maxWidth: 'none',
          marginBottom: 4,
          transform: 'none',
          pointerEvents: 'auto',
          whiteSpace: 'normal',
          fontSize: page.small,
          fontWeight: 500,
          '&.Mui-focused': { color: page.quietText },
        },
      },
    },
    MuiListItemIcon: { styleOverrides: { root: { minWidth: 'calc(1.5rem + 16px)' } } },
    MuiOutlinedInput: {
      styleOverrides: {
        root: { minHeight: page.tap, backgroundColor: page.surface, fontSize: page.body },
        multiline: { padding: 0 },
        input: { height: 'auto', padding: '10px 12px' },
        notchedOutline: { top: 0, borderColor: page.edge, '& legend': { display: 'none' } },
      },
    },
    MuiSelect: { defaultProps: { IconComponent: ExpandMore } },
    MuiSwitch: {
      styleOverrides: { track: { backgroundColor: page.edge, opacity: 0.6 } },
    },
    MuiTooltip: {
      styleOverrides: {
        tooltip: {
          borderRadius: page.radius,
          backgroundColor: page.notice,
          color: page.onNotice,
          fontSize: page.small,
        },
        popper: {
          '&&[data-popper-placement*="top"] .MuiTooltip-tooltip': {
            marginBottom: 4,
            padding: '2px 8px',
          },
        },
      },
    },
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
  // The merge goes one level deep. A changed `zIndex.modal` leaves the other layers alone, but a
  // changed `primary` replaces that whole group, so it has to bring its `dark`, `light` and
  // `contrastText` along if components use them. A part left out of `changes` stays as it is.
  const values = {
    palette: { ...theme.palette, ...changes.palette },
    zIndex: { ...theme.zIndex, ...changes.zIndex },
  };
  // Components that read `theme.vars` before the theme itself would miss the changes if only the
  // plain values were replaced. Assigning into a new object keeps the `vars` of the theme passed
  // in untouched, and also works for a theme that has none.
  return { ...theme, ...values, vars: Object.assign({}, theme.vars, values) };
}
