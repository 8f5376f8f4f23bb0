/** Lists of a style's values that open above their buttons. */
import type { ReactElement, ReactNode } from 'react';
import {
  type SharedStyle,
  type StyleProp,
  type StyleValuesForUi,
  TldrawUiButton,
  TldrawUiButtonIcon,
  TldrawUiButtonLabel,
  TldrawUiDropdownMenuContent,
  TldrawUiDropdownMenuItem,
  TldrawUiDropdownMenuRoot,
  TldrawUiDropdownMenuTrigger,
  useEditor,
  useTranslation,
} from 'tldraw';
import { applyStyle } from './apply-style';

/**
 * What both kinds of picker need to know about one style. The value is what the selection has now
 * and may be mixed.
 */
interface Choice<Value extends string> {
  style: StyleProp<Value>;
  values: StyleValuesForUi<Value>;
  value: SharedStyle<Value>;
}

/**
 * titleOf returns text that is already translated. onChoose has to write the style itself, since
 * Dropdown only reports the choice.
 */
interface DropdownProps<Value extends string> extends Choice<Value> {
  menuId: string;
  uiType: string;
  trigger: ReactElement;
  titleOf(value: Value): string;
  isMirrored?: boolean;
  onChoose(value: Value): void;
}

/**
 * The list shared by both pickers. It neither touches the editor nor marks the history, so each
 * caller decides how its choice counts for undo.
 */
function Dropdown<Value extends string>({
  menuId,
  uiType,
  trigger,
  values,
  value: current,
  titleOf,
  isMirrored,
  onChoose,
}: DropdownProps<Value>): ReactElement {
  // With a mixed value no button is marked as active.
  const isCurrent = (value: Value): boolean => current.type === 'shared' && current.value === value;
  return (
    <TldrawUiDropdownMenuRoot id={menuId}>
      <TldrawUiDropdownMenuTrigger>{trigger}</TldrawUiDropdownMenuTrigger>
      <TldrawUiDropdownMenuContent side="top" align="center" alignOffset={0}>
        <div className="tlui-buttons__grid">
          {values.map(({ value, icon }) => (
            <TldrawUiDropdownMenuItem key={value}>
              <TldrawUiButton
                type="icon"
                data-testid={`style.${uiType}.${value}`}
                title={titleOf(value)}
                isActive={isCurrent(value)}
                onClick={() => onChoose(value)}
              >
                <TldrawUiButtonIcon icon={icon} invertIcon={isMirrored} />
              </TldrawUiButton>
            </TldrawUiDropdownMenuItem>
          ))}
        </div>
      </TldrawUiDropdownMenuContent>
    </TldrawUiDropdownMenuRoot>
  );
}

/**
 * The icon for the closed button: a shared bar among the arrowheads gives arrowhead-bar, while a
 * mixed value, or one that isn't in the list, gives mixed.
 */
const iconOf = <Value extends string>({ values, value: current }: Choice<Value>): string => {
  const shown = values.find(({ value }) => current.type === 'shared' && value === current.value);
  return String(shown?.icon ?? 'mixed');
};

/**
 * Label and name are translation keys. The geo picker has only a label, which then serves as the
 * name too; the vertical alignment has only a name, so its button shows just the icon.
 */
interface StyleDropdownPickerProps<Value extends string> extends Choice<Value> {
  id: string;
  type: 'menu' | 'icon';
  uiType: string;
  /** Stands on the button. */
  label?: string;
  /** What screen readers call the style. */
  name?: string;
}

/** One style in a list of its own. */
export function StyleDropdownPicker<Value extends string>({
  id,
  type,
  uiType,
  label,
  name = label ?? '',
  ...choice
}: StyleDropdownPickerProps<Value>): ReactElement {
  const editor = useEditor();
  const translate = useTranslation();
  // Builds the key from the style and the value: geo and cloud give geo-style.cloud.
  const titleOf = (value: Value): string => translate(`${uiType}-style.${value}`);
  const { value } = choice;
  // Mixed has to be tested first, because only a shared style carries a value to make a title
  // from.
  const title = value.type === 'mixed' ? translate('style-panel.mixed') : titleOf(value.value);
  return (
    <Dropdown
      {...choice}
      uiType={uiType}
      titleOf={titleOf}
      menuId={`style panel ${id}`}
      onChoose={(chosen) => {
        // The mark has to come before the change. Undo then takes back this choice alone; without
        // the mark it would go together with the step before it.
        editor.markHistory('select style dropdown item');
        applyStyle(choice.style, chosen);
      }}
      trigger={
        <TldrawUiButton
          type={type}
          title={title}
          aria-label={`${translate(name)}: ${title}`}
          data-testid={`style.${uiType}`}
        >
          {label && <TldrawUiButtonLabel>{translate(label)}</TldrawUiButtonLabel>}
          <TldrawUiButtonIcon icon={iconOf(choice)} />
        </TldrawUiButton>
      }
    />
  );
}

/**
 * One end of the line. The label is the translation key of that end, and uiType goes into the test
 * ids and the keys of the values.
 */
interface Side<Value extends string> extends Choice<Value> {
  uiType: string;
  label: string;
}

/**
 * Both ends share one type of value, so the same function can draw either.
 */
interface StyleDoublePickerProps<Value extends string> {
  label: string;
  start: Side<Value>;
  end: Side<Value>;
}

/** The styles of both ends of a line. */
export function StyleDoublePicker<Value extends string>({
  label,
  start,
  end,
}: StyleDoublePickerProps<Value>): ReactNode {
  const translate = useTranslation();
  // A plain function, called once for each end, and not a component: it uses no hooks and takes
  // translate from around it. Its onChoose sets no history mark, unlike StyleDropdownPicker, so a
  // choice here joins the undo step before it.
  const picker = (side: Side<Value>, menuId: string, isMirrored: boolean): ReactElement => {
    const { uiType, value, style } = side;
    // Puts the end in front of the text, as both buttons would otherwise have the same titles for
    // the same heads.
    const titled = (text: string): string => `${translate(side.label)} — ${text}`;
    const titleOf = (one: Value): string => titled(translate(`${uiType}-style.${one}`));
    return (
      <Dropdown
        {...side}
        menuId={menuId}
        titleOf={titleOf}
        isMirrored={isMirrored}
        onChoose={(chosen) => applyStyle(style, chosen)}
        trigger={
          <TldrawUiButton
            type="icon"
            data-testid={`style.${uiType}`}
            title={
              value.type === 'mixed' ? titled(translate('style-panel.mixed')) : titleOf(value.value)
            }
          >
            <TldrawUiButtonIcon icon={iconOf(side)} small invertIcon={isMirrored} />
          </TldrawUiButton>
        }
      />
    );
  };
  // The start comes first and is mirrored, so its heads point away from the line just as those of
  // the end do on the other side.
  return (
    <div className="tlui-style-panel__double-select-picker">
      <div title={translate(label)} className="tlui-style-panel__double-select-picker-label">
        {translate(label)}
      </div>
      <div className="tlui-buttons__horizontal">
        {picker(start, `style panel ${start.uiType} A`, true)}
        {picker(end, `style panel ${end.uiType}`, false)}
      </div>
    </div>
  );
}
