/*
 * Joins size, colour and extra classes into one string for whichever icon component it is given.
 */
import type { ComponentType, ReactElement } from 'react';
import '../class-names.css';

export interface DrawnIcon {
  className?: string;
  title?: string;
  'aria-hidden'?: boolean | 'true' | 'false';
}

export interface HeroIconProps extends DrawnIcon {
  componentName: ComponentType<DrawnIcon>;
  height?: string;
  width?: string;
  color?: string;
  [further: string]: unknown;
}

/** An icon sized and coloured by class names. */
export function HeroIcon({
  componentName: Icon,
  height = 'h-6',
  width = 'w-6',
  color = 'text-current',
  className = '',
  title = '',
  ...further
}: HeroIconProps): ReactElement {
  // Empty parts drop out: a height of '' with the other defaults gives 'w-6 text-current'.
  const classes = [height, width, color, className].filter(Boolean).join(' ');
  // The further props come last, so they can replace aria-hidden.
  return <Icon className={classes} title={title} aria-hidden="true" {...further} />;
}
