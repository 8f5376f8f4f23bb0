/*
 * Renders a labelled row of text fields, whose values belong to the parent. While people type, the
 * field shows their raw text and the parent hears of each change; on leaving, it shows the
 * parent's value again. That lets the parent convert and round without disturbing the typing.
 */
import { type KeyboardEvent, type ReactElement, useState } from 'react';
import { TldrawUiIcon, useTranslation } from 'tldraw';

export interface UnitItem {
  id: string;
  value: string;
  label?: string;
  /**
   * Only 'end' puts the label after the field; 'start', an empty text or none at all puts it
   * before.
   */
  labelPosition?: 'start' | 'end' | '';
  placeholder?: string;
  onValueChange?(text: string): void;
}

interface Props {
  className?: string;
  label?: string;
  icon?: string;
  iconLeft?: string;
  items: UnitItem[];
  /**
   * These three serve the whole row and get the item's id to tell the fields apart, whereas an
   * item's own handler needs only the text.
   */
  onValueChange?(text: string, id: string): void;
  onComplete?(text: string, id: string): void;
  onCancel?(text: string, id: string): void;
}

/** One measure in a row, in several units. */
export function MultiUnitInput({
  className = '',
  label,
  icon,
  iconLeft,
  items,
  onValueChange,
  onComplete,
  onCancel,
}: Props): ReactElement {
  const translate = useTranslation();
  /** What is being typed stays as it is until people leave the field: "2." is on its way to "2.5". */
  const [typed, setTyped] = useState<{ id: string; text: string } | null>(null);

  // Enter and Escape leave the field and report its text; other keys go on as usual. Escape
  // doesn't take back the changes already reported while typing, so a parent that wants that has
  // to do it in onCancel.
  function onKeyDown(event: KeyboardEvent<HTMLInputElement>, id: string): void {
    const tell = { Enter: onComplete, Escape: onCancel }[event.key];
    if (event.key !== 'Enter' && event.key !== 'Escape') return;
    const input = event.currentTarget;
    // Leaving the field clears the typed text through onBlur, so the parent's value shows again.
    input.blur();
    // This runs in the capture phase, so the key is stopped before React hands it to handlers
    // deeper down or on the way back up.
    event.stopPropagation();
    tell?.(input.value, id);
  }

  return (
    <div className="tlui-input__wrapper">
      {label && <span className="tlui-input__label">{translate(label)}</span>}
      {iconLeft && <TldrawUiIcon icon={iconLeft} label="" className="tlui-icon-left" small />}
      <div className="tlui-input__multitext">
        {items.map((item) => {
          const text = item.label && <span>{item.label}</span>;
          const isAtEnd = item.labelPosition === 'end';
          return (
            <label
              key={item.id}
              className={`tlui-input__multitext_wrapper${isAtEnd ? ' multitext_label_end' : ''}`}
            >
              {!isAtEnd && text}
              <input
                type="text"
                inputMode="decimal"
                className={`tlui-input ${className}`}
                aria-label={[label && translate(label), item.label?.trim()]
                  .filter(Boolean)
                  .join(', ')}
                placeholder={item.placeholder}
                value={typed?.id === item.id ? typed.text : item.value}
                onBlur={() => setTyped(null)}
                onChange={({ target }) => {
                  // Holds one field's text at a time, so the others keep following the parent. If
                  // "2." is typed in a metre field at 64 pixels per metre, the pixel field turns
                  // to 128 while this one keeps its dot.
                  setTyped({ id: item.id, text: target.value });
                  item.onValueChange?.(target.value);
                  onValueChange?.(target.value, item.id);
                }}
                onKeyDownCapture={(event) => onKeyDown(event, item.id)}
              />
              {isAtEnd && text}
            </label>
          );
        })}
      </div>
      {icon && <TldrawUiIcon icon={icon} label="" small={Boolean(label)} />}
    </div>
  );
}
