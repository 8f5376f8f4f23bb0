import Button from '@mui/material/Button';
import Link from '@mui/material/Link';
import Stack from '@mui/material/Stack';
import { type ReactElement, useEffect, useRef } from 'react';
import { post } from '../../network/http-client';
import { createGlobalPayload } from '../../network/payloads';
import { useDrawer } from '../providers/DrawerProvider';
import { PaddedPanel } from '../ui/PaddedPanel';
import { PanelPage } from '../ui/PanelPage';

interface SessionPausedOverlayProps {
  /** A page that explains the pause. */
  whyUrl?: string;
  /** The explanation itself, in place of the page. */
  whyContent?: ReactElement;
  onContinue?(): void;
}

const LAYER = 9999999;
const WHY = 'Why am I seeing this?';

const cover = {
  position: 'fixed',
  inset: 0,
  zIndex: LAYER,
  alignItems: 'center',
  justifyContent: 'safe center',
  p: 3,
  overflowY: 'auto',
  textAlign: 'center',
  bgcolor: 'color-mix(in srgb, var(--ground, #fff) 50%, transparent)',
  backdropFilter: 'blur(16px)',
};

/** Covers a device while its worker uses another one. What was begun below stays as it is. */
export function SessionPausedOverlay({
  whyUrl = '',
  whyContent,
  onContinue = () => {},
}: SessionPausedOverlayProps): ReactElement {
  const overlay = useRef<HTMLDivElement>(null);
  const { openDrawer, closeDrawer, stack } = useDrawer();
  const isWhyOpen = stack.some(({ open }) => open);

  useEffect(() => holdPage(overlay.current), []);
  useEffect(() => {
    if (isWhyOpen) return;
    const stay = (press: Event): void => press.stopImmediatePropagation();
    document.addEventListener('backbutton', stay, { capture: true });
    return () => document.removeEventListener('backbutton', stay, { capture: true });
  }, [isWhyOpen]);

  const goOn = (): void => {
    post('/', createGlobalPayload('system', 'metric', { event: 'user.abuse' })).catch(() => {});
    onContinue();
  };
  const explain = (): void => {
    const toolbar = { title: WHY, showBack: true, onBack: closeDrawer };
    openDrawer(
      <PanelPage ToolbarProps={toolbar}>
        <PaddedPanel padding="lg">{whyContent}</PaddedPanel>
      </PanelPage>,
      { zIndexAddition: LAYER },
    );
  };

  return (
    <Stack
      ref={overlay}
      tabIndex={-1}
      spacing={3}
      role="alertdialog"
      aria-label="Session paused"
      sx={cover}
    >
      <span style={{ maxWidth: 380 }}>
        Your session has been paused because this account is being used on another device.
      </span>
      <Button variant="contained" size="large" onClick={goOn}>
        Continue on this device
      </Button>
      {whyContent ? (
        <Link component="button" underline="always" onClick={explain} sx={{ minHeight: 48 }}>
          {WHY}
        </Link>
      ) : (
        <Link href={whyUrl} target="_blank" rel="noopener" className="external" underline="always">
          {WHY}
        </Link>
      )}
    </Stack>
  );
}

/** Keys, and scanners that type, reach nothing below the overlay. */
function holdPage(overlay: HTMLElement | null): () => void {
  // Drawers that come from now on, such as the explanation, lie above the overlay.
  const drawers = document.getElementById('drawer-portal');
  const isAbove = (part: Element): boolean => part === drawers || part.contains(overlay);
  const parts = [...document.body.children];
  const below = [...parts, ...(drawers?.children ?? [])].filter(
    (part): part is HTMLElement =>
      part instanceof HTMLElement &&
      // An open dialog lies above the overlay too, and has to be answered first.
      !(part instanceof HTMLDialogElement) &&
      !part.inert &&
      !isAbove(part),
  );
  for (const part of below) part.inert = true;
  // An open drawer has hidden all around it from screen readers.
  for (const part of parts.filter(isAbove)) part.removeAttribute('aria-hidden');
  // Not the button: whoever was typing would press it.
  overlay?.focus();
  // A wait that ends below gives the focus back to what it lay over.
  const keepFocus = ({ target }: FocusEvent): void => {
    const part = target as Element;
    if (!overlay?.contains(part) && !part.closest('dialog, #drawer-portal')) overlay?.focus();
  };
  document.addEventListener('focusin', keepFocus);
  return () => {
    document.removeEventListener('focusin', keepFocus);
    for (const part of below) part.inert = false;
  };
}
