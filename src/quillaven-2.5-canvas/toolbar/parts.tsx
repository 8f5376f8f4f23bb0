/*
 * Small pieces for the toolbars: a divider, and a label whose variant adds a second class, such as
 * sketch-label-subheader.
 */
import type { ReactElement, ReactNode } from 'react';

export const ToolbarDivider = (): ReactElement => <div className="sketch-divider" />;

interface LabelProps {
  variant?: 'header' | 'subheader';
  children: ReactNode;
}

export const ToolbarLabel = ({ variant, children }: LabelProps): ReactElement => (
  <span className={`sketch-label${variant ? ` sketch-label-${variant}` : ''}`}>{children}</span>
);
