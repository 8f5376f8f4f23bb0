import type { ReactElement, SVGProps } from 'react';

/** A client. */
export const CrmOutlined = ({
  color = '#51bae6',
  ...picture
}: SVGProps<SVGSVGElement>): ReactElement => (
  <svg width="32" height="32" viewBox="0 0 32 32" fill={color} aria-hidden="true" {...picture}>
    <circle cx="16" cy="16" r="13" fill="none" stroke={color} strokeWidth="2" />
    <circle cx="16" cy="12" r="4" />
    <path d="M8 22.5c1.6-3.4 4.6-5 8-5s6.4 1.6 8 5a10.6 10.6 0 0 1-16 0z" />
  </svg>
);
