/** Names for screen readers, where the drawing kit gives none. */
import type { ReactElement } from 'react';
import { type TLUiPopoverContentProps, TldrawUiPopoverContent } from 'tldraw';

/**
 * Takes the name first and the element later, and does nothing when the element is null or
 * undefined.
 */
export const nameOf =
  (name: string) =>
  (element: Element | null | undefined): void =>
    element?.setAttribute('aria-label', name);

interface Props extends TLUiPopoverContentProps {
  name: string;
  className?: string;
}

/**
 * The kit's dialog element lies outside the children, so the ref climbs to it from the inner div.
 */
export const NamedPopoverContent = ({
  name,
  className,
  children,
  ...popover
}: Props): ReactElement => (
  <TldrawUiPopoverContent {...popover}>
    <div className={className} ref={(content) => nameOf(name)(content?.closest('[role="dialog"]'))}>
      {children}
    </div>
  </TldrawUiPopoverContent>
);
