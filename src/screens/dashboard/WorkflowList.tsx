/*
 * Lists the workflow registers by title below a fixed heading. A tap on a row opens the same
 * screen for all of them, and the id of the entry tells that screen which register to show.
 */
import AssignmentTurnedIn from '@mui/icons-material/AssignmentTurnedInOutlined';
import ChevronRight from '@mui/icons-material/ChevronRight';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import type { ReactElement } from 'react';
import { NavList, NavListItem } from '../components/NavList';
import { openScreen } from './destination';
import type { WorkflowEntry } from './useMenuNews';

/**
 * Made once, outside the component, as it depends on no props.
 */
const heading = (
  <Stack direction="row" spacing={1} sx={{ alignItems: 'center', p: 2, pb: 1 }}>
    <AssignmentTurnedIn sx={{ color: 'moduleWorkflows.main' }} />
    <Typography variant="h6" component="h3">
      Workflows
    </Typography>
  </Stack>
);

/** The company's workflow registers. */
export const WorkflowList = ({ items }: { items: readonly WorkflowEntry[] }): ReactElement => (
  <NavList
    ariaLabel="Workflows list"
    title={heading}
    items={items.map(({ id, title }) => (
      <NavListItem
        key={id}
        compact
        title={title}
        rightIcon={<ChevronRight />}
        onClick={() => openScreen({ screen: 'compliancelistPage' }, id)}
      />
    ))}
  />
);
