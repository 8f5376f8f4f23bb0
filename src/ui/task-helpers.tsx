/*
 * Draws the cells of task lists: a tick for a finished task, and a task's type beside its picture.
 * The type's text is the key to a table of pictures, and a type that the table lacks keeps its own
 * text beside a general picture.
 */
import Tooltip from '@mui/material/Tooltip';
import type { ComponentType, ReactElement } from 'react';
import { type DrawnIcon, HeroIcon } from './components/ui/icons/HeroIcon';
import {
  BriefcaseIcon,
  CheckIcon,
  CircularArrowIcon,
  ClockIcon,
  EnvelopeIcon,
  LifeRingIcon,
  OtherIcon,
  PhoneIcon,
} from './components/ui/icons/pictures';
import { isYes } from './grid/flags';
import type { CellParams } from './grid/types';
import { taskTypes } from './helpers/task-types';

/**
 * The keys have to equal the type's text exactly, capitals and spaces included, or the general
 * picture is drawn.
 */
const icons: Record<string, [picture: ComponentType<DrawnIcon>, title: string] | undefined> = {
  Call: [PhoneIcon, 'Phone icon'],
  'Follow Up': [ClockIcon, 'Clock icon'],
  Support: [LifeRingIcon, 'Life ring icon'],
  Update: [CircularArrowIcon, 'Circular arrow icon'],
  Email: [EnvelopeIcon, 'Envelope icon'],
  'Create Job': [BriefcaseIcon, 'Briefcase icon'],
  'Update Job': [BriefcaseIcon, 'Briefcase icon'],
};

/** For lists of tasks. */
export const TaskHelpers = {
  /** A tick for a task that is done. */
  statusAsIcon: ({ value }: CellParams): ReactElement | '' =>
    isYes(value) ? <HeroIcon componentName={CheckIcon} title="Yes" /> : '',

  taskTypes,

  /** The type of a task behind its picture. On a card it says what it is. */
  typeAsIcon(type = '', _params?: unknown, cardView = false): ReactElement {
    // Without `hasOwn`, a type such as "constructor" would find what each object inherits, and
    // taking that apart as a pair would throw.
    const [picture, title] = (Object.hasOwn(icons, type) && icons[type]) || [
      OtherIcon,
      'Other icon',
    ];
    // An empty type shows no picture, though the lookup has given it the general one.
    const label = (
      <span>
        <span style={{ marginRight: 4 }}>
          {type && <HeroIcon componentName={picture} title={title} />}
        </span>{' '}
        {type}
      </span>
    );
    // With `describeChild` the tooltip is a description, so the type's text stays the name that a
    // screen reader tells.
    return cardView ? (
      <Tooltip describeChild title="Task Type">
        {label}
      </Tooltip>
    ) : (
      label
    );
  },
};
