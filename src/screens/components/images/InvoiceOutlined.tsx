import type { ReactElement } from 'react';

/** A tabular invoice. */
export const InvoiceOutlined = ({ color }: { color: string }): ReactElement => (
  <svg width="1.5rem" height="1.5rem" viewBox="0 0 24 24" fill={color} aria-hidden="true">
    <rect
      x="4"
      y="2.5"
      width="16"
      height="19"
      rx="2.5"
      fill="none"
      stroke={color}
      strokeWidth="2"
      strokeLinecap="round"
      strokeLinejoin="round"
    />
    <rect x="7" y="6.5" width="6" height="2" rx="0.5" />
    <rect x="7" y="11" width="5" height="2" rx="0.5" />
    <rect x="7" y="15" width="5" height="2" rx="0.5" />
    <rect x="14" y="11" width="3" height="2" rx="0.5" />
    <rect x="14" y="15" width="3" height="2" rx="0.5" />
  </svg>
);
