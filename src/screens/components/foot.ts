import { page } from '../../ui/theme';

/** The bar at the foot of a screen, over what scrolls. Toasts stand above it. */
export const foot = {
  position: 'sticky',
  bottom: 0,
  zIndex: 1,
  px: 1,
  pb: 'env(safe-area-inset-bottom)',
  bgcolor: `color-mix(in srgb, ${page.ground} 60%, transparent)`,
  backdropFilter: 'blur(10px)',
  anchorName: '--foot',
};
