/*
 * Shows a row or column of buttons of which the one whose value matches is marked as pressed. It
 * keeps no state: a click only reports the value, and the mark moves when the caller passes the
 * new one.
 */
import type { ReactElement, ReactNode } from 'react';
import { TldrawUiButton } from 'tldraw';

interface Props<Value> {
  /**
   * Values serve as React keys, so they must differ within a group. Without a title, a label that
   * is plain text becomes the tooltip.
   */
  items: { label: ReactNode; value: Value; title?: string }[];
  value: Value;
  label?: string;
  direction?: 'horizontal' | 'vertical';
  /**
   * Called on a click on the chosen value too.
   */
  onValueChange(value: Value): void;
}

/** One choice among a few values. */
export function ButtonRadioGroup<Value extends string>({
  items,
  value,
  label,
  direction = 'horizontal',
  onValueChange,
}: Props<Value>): ReactElement {
  const isVertical = direction === 'vertical';
  return (
    <div className={isVertical ? undefined : 'tlui-input__wrapper'}>
      {label && <span className="tlui-input__label">{label}</span>}
      <div className={`tlui-buttons__flex${isVertical ? ' tlui-buttons__flex_vertical' : ''}`}>
        {items.map((item) => (
          <TldrawUiButton
            key={item.value}
            type={item.value === value ? 'primary' : 'normal'}
            aria-pressed={item.value === value}
            title={item.title ?? (typeof item.label === 'string' ? item.label : undefined)}
            onClick={() => onValueChange(item.value)}
          >
            {item.label}
          </TldrawUiButton>
        ))}
      </div>
    </div>
  );
}
