import {
  type ComponentPropsWithoutRef,
  createElement,
  type ElementType,
  type ReactElement,
} from 'react';
import './class-names.css';

type ChipProps<Component extends ElementType> = {
  /** What it is drawn as. */
  component?: Component;
  /** One of the colours in `class-names.css`; with "custom" the colours are the caller's. */
  variant?: string;
  className?: string;
} & Omit<ComponentPropsWithoutRef<Component>, 'component' | 'variant' | 'className'>;

/** A short text on a coloured ground, in line with other text. */
export function Chip<Component extends ElementType = 'span'>({
  component,
  variant = 'blue',
  className = '',
  ...drawn
}: ChipProps<Component>): ReactElement {
  const colours = variant === 'custom' ? '' : `text-${variant}-50 bg-${variant}-600`;
  const classes = ['ui-chip', colours, className].filter(Boolean).join(' ').trim();
  return createElement(component ?? 'span', { className: classes, ...drawn });
}

export default Chip;
