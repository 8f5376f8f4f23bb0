/*
 * Builds the row of quick actions for the selection and the sheet. Small components pair a list of
 * action ids with a rule from the selection hooks, which decides whether their buttons are enabled
 * or shown at all. The bar arranges them in labelled sections and adapts to the width: it first
 * drops the labels, then folds aligning and arranging into popovers. Folded or not, the same
 * button components are used, so a rule holds in both forms.
 */
import { Fragment, type ReactElement, type ReactNode } from 'react';
import { TldrawUiMenuActionItem, TldrawUiMenuContextProvider, TldrawUiToolbar } from 'tldraw';
import { PopoverButton } from '../buttons/PopoverButton';
import { ToolButton } from '../buttons/ToolButton';
import { useMediaQuery } from '../media-query';
import { GridTypeSelector } from '../sheet/GridTypeSelector';
import { ToolbarDivider, ToolbarLabel } from './parts';
import {
  useCanAlign,
  useCanArrange,
  useCanDuplicate,
  useCanFlip,
  useCanGroup,
  useHoldsGroup,
} from './selection';

/**
 * The order here is the order on the bar, and the ids serve as React keys, so none may appear
 * twice in a list.
 */
const alignments = [
  'align-left',
  'align-center-horizontal',
  'align-right',
  'stretch-horizontal',
  'align-top',
  'align-center-vertical',
  'align-bottom',
  'stretch-vertical',
];
const arrangements = ['bring-to-front', 'bring-forward', 'send-backward', 'send-to-back'];
const reflections = ['flip-horizontal', 'flip-vertical'];

/**
 * A plain function, not a component: hooks in its arguments run as part of the component that
 * calls it.
 */
const actionItems = (ids: string[], isEnabled: boolean): ReactElement[] =>
  ids.map((id) => <TldrawUiMenuActionItem key={id} actionId={id} disabled={!isEnabled} />);

/**
 * The hooks live in these components and not in the bar, so the bar can swap buttons for a popover
 * without changing the order of its own hooks.
 */
const AlignButtons = (): ReactNode => actionItems(alignments, useCanAlign());
const ArrangeButtons = (): ReactNode => actionItems(arrangements, useCanArrange());
const ReflectButtons = (): ReactNode => actionItems(reflections, useCanFlip());
const DuplicateButton = (): ReactNode => actionItems(['duplicate'], useCanDuplicate());

/**
 * Disabled by the same rule as the buttons inside, so it can't be opened just to show a row of
 * greyed-out actions.
 */
const AlignContentPopover = (): ReactElement => (
  <PopoverButton
    id="align-content-popover"
    title="Align Content"
    icon="align-left"
    side="bottom"
    disabled={!useCanAlign()}
  >
    <div className="tlui-buttons__horizontal">
      <AlignButtons />
    </div>
  </PopoverButton>
);

const ArrangePopover = (): ReactElement => (
  <PopoverButton
    id="arrange-popover"
    title="Arrange"
    icon="bring-to-front"
    side="bottom"
    disabled={!useCanArrange()}
  >
    <div className="tlui-buttons__horizontal">
      <ArrangeButtons />
    </div>
  </PopoverButton>
);

/**
 * Three outcomes: enabled when the selection can be grouped, greyed out when it can't and holds no
 * group, and hidden when it can't but holds one, which leaves the place to Ungroup. Two unlocked
 * groups selected together show both buttons.
 */
function GroupButton(): ReactNode {
  const canGroup = useCanGroup();
  const holdsGroup = useHoldsGroup();
  return (canGroup || !holdsGroup) && actionItems(['group'], canGroup);
}

const UngroupButton = (): ReactNode => useHoldsGroup() && actionItems(['ungroup'], true);

interface Props {
  isMobile: boolean;
  showGridOptions: boolean;
}

/** What people do with the selection and the sheet. */
export function TopQuickActionsBar({ isMobile, showGridOptions }: Props): ReactElement {
  const isMedium = useMediaQuery('(min-width: 1251px) and (max-width: 1640px)');
  const isNarrow = useMediaQuery('(max-width: 1250px)');
  const isFolded = isMobile || isNarrow;
  // At 1700 pixels the sections have labels, at 1400 they are unfolded without labels, and at 1200
  // aligning and arranging are folded as well.
  const hasLabels = !isFolded && !isMedium;

  // An empty label never shows, even on a wide window; it marks sections whose tools stand without
  // a heading.
  const sections: [label: string, content: ReactNode][] = [
    [
      '',
      <Fragment key="tools">
        <ToolButton tool="select" />
        <ToolButton tool="hand" />
      </Fragment>,
    ],
    [
      '',
      <Fragment key="change">
        <DuplicateButton />
        <ToolButton tool="eraser-tool" />
      </Fragment>,
    ],
    ['Align', isFolded ? <AlignContentPopover /> : <AlignButtons />],
    ['Arrange', isFolded ? <ArrangePopover /> : <ArrangeButtons />],
    ['Reflect', <ReflectButtons key="reflect" />],
    [
      'Group',
      <Fragment key="group">
        <GroupButton />
        <UngroupButton />
      </Fragment>,
    ],
  ];
  // Added at the end, so the other sections keep their index, which is their React key below.
  if (showGridOptions) sections.push(['Grid', <GridTypeSelector key="grid" />]);

  return (
    <TldrawUiMenuContextProvider type="icons" sourceId="toolbar">
      <TldrawUiToolbar label="Actions" className="sketch-quick-actions sideways">
        {!isMobile && <ToolbarDivider />}
        {sections.map(([label, content], index) => (
          <Fragment key={index}>
            {hasLabels && label && <ToolbarLabel variant="subheader">{label}</ToolbarLabel>}
            {content}
            {!isMobile && <ToolbarDivider />}
          </Fragment>
        ))}
      </TldrawUiToolbar>
    </TldrawUiMenuContextProvider>
  );
}
