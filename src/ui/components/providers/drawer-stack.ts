import type { SxProps, Theme } from '@mui/material/styles';
import { type ReactNode, useMemo, useState } from 'react';

export interface DrawerOptions {
  /** The side it comes from, the right one by default. */
  position?: 'top' | 'right' | 'bottom' | 'left';
  zIndexAddition?: number;
  onAfterClose?(): void;
  /** The document's title while it is open. */
  pageTitle?: string;
  transparent?: boolean;
  sx?: SxProps<Theme>;
}

export interface DrawerEntry {
  key: string;
  content: ReactNode;
  options: DrawerOptions;
  /** A closed drawer stays in the stack until it has slid out. */
  open: boolean;
}

export interface Drawers {
  /** Puts a drawer on top and gives its key. */
  openDrawer(content: ReactNode, options?: DrawerOptions): string;
  /** Closes the topmost open drawer. */
  closeDrawer(): void;
  /** Changes what the topmost open drawer shows, and those options that are given. */
  replaceDrawer(content: ReactNode, options?: DrawerOptions): string | undefined;
  /** While something loads, the drawers are veiled. */
  loading: boolean;
  setLoading(loading: boolean): void;
  /** Bottom first. */
  stack: readonly DrawerEntry[];
}

/** The drawers of one frame, and how to take one out of the stack once it has slid out. */
export function useDrawerStack(): [Drawers, (key: string) => void] {
  const [stack, setStack] = useState<readonly DrawerEntry[]>([]);
  const [loading, setLoading] = useState(false);
  const [changes] = useState(() => new StackChanges(setStack));
  const drawers = useMemo(
    () => ({
      openDrawer: changes.open,
      closeDrawer: changes.closeTop,
      replaceDrawer: changes.replaceTop,
      loading,
      setLoading,
      stack,
    }),
    [changes, loading, stack],
  );
  return [drawers, changes.remove];
}

/**
 * Reads the stack as it is now, not as it was last rendered: the handlers that open and close drawers
 * may be from an earlier render.
 */
class StackChanges {
  #stack: readonly DrawerEntry[] = [];
  #usualTitle: string | undefined;

  constructor(private readonly draw: (stack: readonly DrawerEntry[]) => void) {}

  open = (content: ReactNode, options: DrawerOptions = {}): string => {
    if (options.pageTitle) {
      this.#usualTitle = document.title;
      document.title = options.pageTitle;
    }
    const key = crypto.randomUUID();
    this.#change([...this.#stack, { key, content, options, open: true }]);
    return key;
  };

  closeTop = (): void => {
    const closed = this.#changeTop({ open: false });
    if (!closed) return;
    if (this.#usualTitle !== undefined) document.title = this.#usualTitle;
    closed.options.onAfterClose?.();
  };

  replaceTop = (content: ReactNode, options?: DrawerOptions): string | undefined => {
    const top = this.#top();
    return this.#changeTop({ content, options: { ...top?.options, ...options } })?.key;
  };

  remove = (key: string): void => this.#change(this.#stack.filter((entry) => entry.key !== key));

  #top(): DrawerEntry | undefined {
    return this.#stack.findLast(({ open }) => open);
  }

  #changeTop(changes: Partial<DrawerEntry>): DrawerEntry | undefined {
    const top = this.#top();
    if (top) {
      this.#change(this.#stack.map((entry) => (entry === top ? { ...entry, ...changes } : entry)));
    }
    return top;
  }

  #change(stack: readonly DrawerEntry[]): void {
    this.#stack = stack;
    this.draw(stack);
  }
}
