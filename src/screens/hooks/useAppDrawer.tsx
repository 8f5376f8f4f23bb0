import Drawer, { type DrawerProps } from '@mui/material/Drawer';
import { type ReactElement, type ReactNode, useState } from 'react';

interface AppDrawerOptions {
  /** The side it comes from, the right one by default. */
  anchor?: DrawerProps['anchor'];
  /** Props of the drawer itself, which win over the usual ones. */
  DrawerOptions?: Partial<DrawerProps>;
}

interface AppDrawer {
  open: boolean;
  setOpen(open: boolean): void;
  closeDrawer(): void;
  setContent(content: ReactNode): void;
  openDrawer(content: ReactNode, options?: AppDrawerOptions): void;
  /** The screen places it once in its own output. */
  Drawer: ReactElement;
}

/** One side drawer for a screen to put other screens into. */
export function useAppDrawer(): AppDrawer {
  const [open, setOpen] = useState(false);
  const [content, setContent] = useState<ReactNode>(null);
  const [{ anchor = 'right', DrawerOptions }, setOptions] = useState<AppDrawerOptions>({});
  const closeDrawer = (): void => setOpen(false);
  const panel = anchor === 'right' ? { width: '100%', maxWidth: 640 } : {};
  return {
    open,
    setOpen,
    closeDrawer,
    setContent,
    openDrawer(next, options = {}) {
      setContent(next);
      setOptions(options);
      setOpen(true);
    },
    Drawer: (
      <Drawer
        className="side-drawer"
        anchor={anchor}
        open={open}
        onClose={closeDrawer}
        transitionDuration={200}
        slotProps={{ paper: { sx: panel } }}
        {...DrawerOptions}
      >
        {content}
      </Drawer>
    ),
  };
}
