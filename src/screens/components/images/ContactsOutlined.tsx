import type { ReactElement, SVGProps } from 'react';

/** An address book. */
export const ContactsOutlined = ({
  color = '#d889ae',
  style,
  ...picture
}: SVGProps<SVGSVGElement>): ReactElement => (
  <svg
    width="28"
    height="28"
    viewBox="0 0 28 28"
    fill={color}
    style={{ margin: 10, ...style }}
    aria-hidden="true"
    {...picture}
  >
    <g fill="none" stroke={color} strokeWidth="3" strokeLinecap="round" strokeLinejoin="round">
      <rect x="5.5" y="2.5" width="20" height="23" rx="2.5" />
      <path d="M2.5 8h3M2.5 14h3M2.5 20h3" />
    </g>
    <circle cx="15.5" cy="11" r="3" />
    <path d="M10 19.5c.8-3 2.9-4.5 5.5-4.5s4.7 1.5 5.5 4.5z" />
  </svg>
);
