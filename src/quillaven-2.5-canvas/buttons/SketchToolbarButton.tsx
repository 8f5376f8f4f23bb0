import { forwardRef, type ReactNode, useEffect, useImperativeHandle, useRef } from 'react';
import { type TLUiEventSource, type TLUiToolItem, TldrawUiButton, useTranslation } from 'tldraw';
import { ToolbarIcon } from './ToolbarIcon';

interface Props {
  id: string;
  label: string | { default: string };
  /** What screen readers say in place of the label. */
  name?: string;
  icon: string;
  onSelect(source: TLUiEventSource): void;
  disabled?: boolean;
  isSelected?: boolean;
}

/** The button of one tool. A finger chooses the tool as soon as it comes down. */
export const SketchToolbarButton = forwardRef<HTMLButtonElement, Props>(
  function SketchToolbarButton(
    { id, label, name, icon, onSelect, disabled, isSelected, ...others },
    outerRef,
  ): ReactNode {
    const translate = useTranslation();
    const title = translate(typeof label === 'string' ? label : label.default);

    const ref = useRef<HTMLButtonElement>(null);
    useImperativeHandle(outerRef, () => ref.current as HTMLButtonElement);
    const select = useRef(onSelect);
    select.current = onSelect;
    useEffect(() => {
      // React's own touch handlers can't keep the click from following.
      const onTouch = (event: TouchEvent): void => {
        event.preventDefault();
        event.stopPropagation();
        select.current('toolbar');
      };
      const button = ref.current;
      if (disabled) return;
      button?.addEventListener('touchstart', onTouch, { passive: false });
      return () => button?.removeEventListener('touchstart', onTouch);
    }, [disabled]);

    return (
      <TldrawUiButton
        {...others}
        ref={ref}
        type="tool"
        role="radio"
        aria-checked={Boolean(isSelected)}
        aria-label={name ?? title}
        title={title}
        data-testid={`tools.${id}`}
        data-value={id}
        disabled={disabled}
        onClick={() => onSelect('toolbar')}
      >
        <ToolbarIcon icon={icon} />
      </TldrawUiButton>
    );
  },
);

/** What a tool's entry in the kit's table gives to its button. */
export const buttonProps = ({
  id,
  label,
  icon,
  onSelect,
}: TLUiToolItem): Pick<Props, 'id' | 'label' | 'icon' | 'onSelect'> => ({
  id,
  label,
  icon: String(icon),
  onSelect,
});
