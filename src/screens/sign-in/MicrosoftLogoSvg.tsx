/*
 * Draws four 9-unit squares on a canvas of 21 units, with 1 unit around and between them.
 */
import type { ReactElement, SVGProps } from 'react';

/**
 * The caller's props are spread last, so they win over the default size.
 */
export function MicrosoftLogoSvg(picture: SVGProps<SVGSVGElement>): ReactElement {
  return (
    <svg width="21" height="21" viewBox="0 0 21 21" xmlns="http://www.w3.org/2000/svg" {...picture}>
      <title>MS-SymbolLockup</title>
      <rect x="1" y="1" width="9" height="9" fill="#f25022" />
      <rect x="11" y="1" width="9" height="9" fill="#7fba00" />
      <rect x="1" y="11" width="9" height="9" fill="#00a4ef" />
      <rect x="11" y="11" width="9" height="9" fill="#ffb900" />
    </svg>
  );
}
