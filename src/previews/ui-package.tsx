/** What newer screens are built from, and the sketch editor. */
import Edit from '@mui/icons-material/EditOutlined';
import SettingsOutlined from '@mui/icons-material/SettingsOutlined';
import WorkOutline from '@mui/icons-material/WorkOutlineOutlined';
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import MenuItem from '@mui/material/MenuItem';
import Stack from '@mui/material/Stack';
import Switch from '@mui/material/Switch';
import TextField from '@mui/material/TextField';
import { lazy, type ReactElement, Suspense } from 'react';
import { ErrorBoundary } from '../screens/components/ErrorBoundary';
import { ErrorList } from '../screens/components/ErrorList';
import { QuillavenLogoSymbol } from '../screens/components/QuillavenLogoSymbol';
import type { Preview } from '../screens/preview';
import { AppSettingsBlockContainer } from '../screens/settings/AppSettingsBlock';
import { Card } from '../ui/components/cards/Card';
import { FlatCard } from '../ui/components/cards/FlatCard';
import { SubHeading } from '../ui/components/forms/elements/SubHeading';
import CustomFields, { defaultCustomFields } from '../ui/components/forms/fields/CustomFields';
import { UserForm } from '../ui/components/forms/UserForm';
import { useDrawer } from '../ui/components/providers/DrawerProvider';
import { PanelPage } from '../ui/components/ui/PanelPage';
import { useNotifications } from '../ui/hooks/useNotifications';
import { Cells } from './cells';

const text =
  'The pump in the north hall runs again. Its seal was worn; a new one is fitted and tested under load.';

/**
 * The stack is a `ul`, so the flat card is wrapped in an `li`, with its bullet turned off. The
 * stack has no padding of its own here.
 */
const cards = (): ReactElement => (
  <Stack component="ul" spacing={2} sx={{ p: 0, m: 0 }}>
    <Card
      title="Site visit"
      collapsible
      selectable
      rightActions={[{ label: 'Edit', icon: Edit, onClick: () => {} }]}
      menuActions={[{ label: 'Settings', icon: SettingsOutlined }]}
    >
      {text}
    </Card>
    <Card title="Password expired" divider PaperProps={{ elevation: 3 }}>
      <Stack spacing={2}>
        <TextField label="New Password" type="password" />
        <Button variant="contained">Save</Button>
      </Stack>
    </Card>
    <li style={{ listStyle: 'none' }}>
      <FlatCard>
        <SubHeading>
          <WorkOutline /> Groups
        </SubHeading>
        {text}
      </FlatCard>
    </li>
  </Stack>
);

/**
 * Made once, when the module loads, and used by both the fields and the drawers. That works
 * because an element is only a description: wherever it is mounted, React keeps a separate state,
 * so a choice made in one drawer doesn't show in the next.
 */
const userType = (
  <TextField label="User Type" select defaultValue="4">
    <MenuItem value="3">Portal User</MenuItem>
    <MenuItem value="4">Field Agent</MenuItem>
  </TextField>
);

/**
 * The inputs start from default values and keep their own state, so they can be typed in and
 * switched without handlers. The buttons have no handlers and do nothing when pressed.
 */
const fields = (): ReactElement => (
  <Stack spacing={2}>
    <QuillavenLogoSymbol />
    <TextField label="Company" required defaultValue="copperline" />
    <TextField label="Password" type="password" />
    {userType}
    <FormControlLabel control={<Checkbox defaultChecked />} label="Remember me" />
    <FormControlLabel control={<Switch defaultChecked />} label="Use GPS" />
    <Alert severity="info">Some news.</Alert>
    <Alert severity="success">It is done.</Alert>
    <ErrorList errors={['Incorrect password entered.']} />
    <Button variant="contained">Login</Button>
    <Button>Other Sign In Methods</Button>
    <Button variant="outlined">Cancel</Button>
  </Stack>
);

/**
 * Puts two fields of its own after the default ones, to show a Text and a Date side by side.
 * Changes go to the console and are not kept here.
 */
const details = (): ReactElement => (
  <CustomFields
    onChange={console.log}
    initialValue={[
      ...defaultCustomFields(),
      { type: 'Gate code', value: '4711', datatype: 'Text' },
      { type: 'Filter changed', value: '1692316800', datatype: 'Date' },
    ]}
  />
);

function Drawers(): ReactElement {
  const { openDrawer, closeDrawer, setLoading } = useDrawer();
  const { onSavedSuccessfully, onSaveHandler, onErrorHandler } = useNotifications();
  // The panel's button calls this same function, so drawers can be opened from within drawers. The
  // reference inside is used on a click, when the constant is already set. The remaining buttons
  // set off the three notifications and the loading state.
  const openAnother = (): string =>
    openDrawer(
      <PanelPage ToolbarProps={{ title: 'User', showBack: true, onBack: closeDrawer }}>
        <Stack spacing={2}>
          {userType}
          <Button variant="contained" onClick={openAnother}>
            Open another
          </Button>
          <Button onClick={() => onSavedSuccessfully()}>Save</Button>
          <Button onClick={() => onSaveHandler('Three jobs are new', <WorkOutline />)}>Tell</Button>
          <Button onClick={() => onErrorHandler('The line is busy.')}>Fail</Button>
          <Button onClick={() => setLoading(true)}>Load</Button>
        </Stack>
      </PanelPage>,
      { zIndexAddition: 9999999 },
    );
  return <Button onClick={openAnother}>Open</Button>;
}

/**
 * Fails during rendering, since that is the kind of error a React boundary catches.
 */
function Broken(): ReactElement {
  throw new Error('broken on purpose');
}

const failure = (): ReactElement => (
  <ErrorBoundary recoverButton={<Button variant="contained">Back to App</Button>}>
    <Broken />
  </ErrorBoundary>
);

/** It is large, and comes when somebody asks for it. */
const Sketch = lazy(async () => {
  // Importing here, and not at the top, keeps the editor out of what is loaded first. React runs
  // the loader at the first render of `Sketch` and keeps its result, so both sketch previews share
  // one import.
  const { FormSketch, sketchGuidedTour } = await import('../quillaven-2.5-canvas');
  return {
    // `lazy` expects an object whose `default` is a component, so the two cases are wrapped in one
    // here. With the tour, the guide starts 500 ms after the editor has mounted.
    default: ({ hasTour }: { hasTour?: boolean }) =>
      hasTour ? (
        <FormSketch onMount={() => setTimeout(sketchGuidedTour().drive, 500)} />
      ) : (
        <FormSketch canSave canExit canExport />
      ),
  };
});

/**
 * `Sketch` suspends while its import is under way, so it needs this boundary above it. No fallback
 * is given, so the place stays empty until the editor arrives.
 */
const sketch = (hasTour = false): ReactElement => (
  <Suspense>
    <Sketch hasTour={hasTour} />
  </Suspense>
);

/**
 * Previews are functions, so listing them renders nothing and doesn't load the editor. `Drawers`
 * and `Broken` are wrapped in elements, not called: their hooks and errors then belong to a
 * component of their own, below whatever shows the preview.
 */
export const uiPackage: Preview[] = [
  { title: 'UI/Cards', previews: { Default: cards } },
  { title: 'UI/Cells', previews: { Default: () => <Cells /> } },
  { title: 'UI/Contact Details', previews: { Default: details } },
  { title: 'UI/Fields', previews: { Default: fields } },
  { title: 'UI/User Form', previews: { Default: () => <UserForm onSubmit={console.log} /> } },
  { title: 'UI/Drawers', previews: { Default: () => <Drawers /> } },
  { title: 'UI/Failure', previews: { Default: failure } },
  {
    title: 'App/AppSettings Block',
    previews: { Default: () => <AppSettingsBlockContainer activeTab="general" /> },
  },
  {
    title: 'Sketches/Editor',
    layout: 'fullscreen',
    previews: { Default: () => sketch(), GuidedTour: () => sketch(true) },
  },
];
