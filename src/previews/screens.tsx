/** Parts of the newer screens, each under its own address: `screens.html#cards`. */
import ChevronRight from '@mui/icons-material/ChevronRight';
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
import type { ReactElement } from 'react';
import { createRoot } from 'react-dom/client';
import { api } from '../api';
import { myNS, quillaven, quillavenState } from '../namespace';
import { FormSketch, sketchGuidedTour } from '../quillaven-2.5-canvas';
import { defaultRecords } from '../records';
import { ErrorBoundary } from '../screens/components/ErrorBoundary';
import { ErrorList } from '../screens/components/ErrorList';
import { FixedFooterIconsOnly } from '../screens/components/FixedFooterIconsOnly';
import { FooterIcon } from '../screens/components/FooterIcon';
import { ContactsOutlined } from '../screens/components/images/ContactsOutlined';
import { CrmOutlined } from '../screens/components/images/CrmOutlined';
import { NavList, NavListItem } from '../screens/components/NavList';
import { Page } from '../screens/components/Page';
import { QuillavenLogoSymbol } from '../screens/components/QuillavenLogoSymbol';
import { TwoUpLayout } from '../screens/components/TwoUpLayout';
import { DashboardIndex } from '../screens/dashboard/DashboardIndex';
import { ModuleIcon } from '../screens/dashboard/ModuleIcon';
import { ModuleIconGrid } from '../screens/dashboard/ModuleIconGrid';
import { HelpModule } from '../screens/help/HelpModule';
import { AppSettingsBlockContainer } from '../screens/settings/AppSettingsBlock';
import { SettingsRouter } from '../screens/settings/SettingsRouter';
import { AppTheme } from '../screens/theme';
import { Card } from '../ui/components/cards/Card';
import { FlatCard } from '../ui/components/cards/FlatCard';
import { SubHeading } from '../ui/components/forms/elements/SubHeading';
import CustomFields, { defaultCustomFields } from '../ui/components/forms/fields/CustomFields';
import { UserForm } from '../ui/components/forms/UserForm';
import { useDrawer } from '../ui/components/providers/DrawerProvider';
import { Spa } from '../ui/components/spas/Spa';
import { PanelPage } from '../ui/components/ui/PanelPage';
import { useNotifications } from '../ui/hooks/useNotifications';
import { Cells } from './cells';

/**
 * One paragraph for the cards and the page, long enough to show how running text wraps.
 */
const text =
  'The pump in the north hall runs again. Its seal was worn; a new one is fitted and tested under load.';

const settings = <SettingsOutlined />;

/**
 * Keys are what follows `#` in the address. Values are functions, not ready elements, because some
 * of them write to shared state first: only the chosen one runs, so `cards` leaves the records
 * alone that `menu` fills. The chosen function is rendered as a component.
 */
const previews: Record<string, () => ReactElement> = {
  user: () => <UserForm onSubmit={console.log} />,
  // The default fields come first and two more follow, one of datatype Text and one of datatype
  // Date. Both values are strings, the date too, so a new sample has to keep that form.
  details: () => (
    <CustomFields
      onChange={console.log}
      initialValue={[
        ...defaultCustomFields(),
        { type: 'Gate code', value: '4711', datatype: 'Text' },
        { type: 'Filter changed', value: '1692316800', datatype: 'Date' },
      ]}
    />
  ),
  cells: () => <Cells />,
  // The stack renders as a `ul`, so its padding and margin are set here to replace the browser's
  // own list indent. The cards vary on purpose: one collapsible and selectable with actions, one
  // with a divider and raised paper, one flat.
  cards: () => (
    <Stack component="ul" spacing={2} sx={{ p: 2, m: 0 }}>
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
      <FlatCard>
        <SubHeading>
          <WorkOutline /> Groups
        </SubHeading>
        {text}
      </FlatCard>
    </Stack>
  ),
  // The inputs take `defaultValue` or `defaultChecked`, so they keep their own state and can be
  // tried without handlers. This entry is also what appears when the address names no known
  // preview.
  form: () => (
    <Stack spacing={2} sx={{ p: 2 }}>
      <QuillavenLogoSymbol />
      <TextField label="Company" required defaultValue="copperline" />
      <TextField label="Password" type="password" />
      <TextField label="User Type" select defaultValue="4">
        <MenuItem value="3">Portal User</MenuItem>
        <MenuItem value="4">Field Agent</MenuItem>
      </TextField>
      <FormControlLabel control={<Checkbox defaultChecked />} label="Remember me" />
      <FormControlLabel control={<Switch defaultChecked />} label="Use GPS" />
      <Alert severity="info">Some news.</Alert>
      <Alert severity="success">It is done.</Alert>
      <ErrorList errors={['Incorrect password entered.']} />
      <Button variant="contained">Login</Button>
      <Button>Other Sign In Methods</Button>
      <Button variant="outlined">Cancel</Button>
    </Stack>
  ),
  drawers: () => <Drawers />,
  // The same icon element serves the footer and the three rows. Titles double as React keys in the
  // list, so they have to stay different from one another.
  page: () => (
    <Page
      fullScreen
      ToolbarProps={{ title: 'I can go back', showBack: true }}
      FooterProps={{ icons: [<FooterIcon key="settings" title="Settings" icon={settings} />] }}
    >
      <NavList
        ariaLabel="Settings navigation"
        items={['Settings', 'Jobs', 'Support'].map((title) => (
          <NavListItem key={title} title={title} leftIcon={settings} rightIcon={<ChevronRight />} />
        ))}
      />
      {text}
    </Page>
  ),
  footer: () => {
    // Set before the footer element is made, so the flag is already true when the footer renders.
    // Nothing here sets it back; it lasts until the page is loaded again.
    quillavenState.offlineMode = true;
    return <FixedFooterIconsOnly showOfflineText showHelp showOffline />;
  },
  // The order matters: the default records go into `myNS` first and the session values after them,
  // so that no default can replace the values given here. `Object.assign` also throws when its
  // target is undefined, so `myNS.session` must exist by then.
  menu: () => {
    Object.assign(myNS, defaultRecords());
    Object.assign(quillaven, { api });
    // The merge is shallow: `userVars` and `companyVars` replace whole objects, and whatever else
    // the defaults held inside them is gone.
    Object.assign(myNS.session, {
      flags: 1,
      companyFlags: 0x11d1,
      userVars: { firstName: 'Sam' },
      companyVars: { companyName: 'Copperline Plumbing & Electrical' },
    });
    const screen = { open: () => alert('Open') };
    for (const name of ['formsNLPage', 'joblistPage', 'clientlistPage', 'quotelistPage'] as const) {
      Object.assign(window, { [name]: screen });
    }
    const workflows = [
      'Safety walks',
      'Vehicle checks of the whole fleet, with photos',
      'Incidents',
    ];
    // Ids are the places in the list, so "Safety walks" has id 0. Code that tests an id for truth
    // would pass over that first workflow.
    return (
      <DashboardIndex
        workflows={workflows.map((title, id) => ({ id, title }))}
        badges={{ jobs: 12 }}
      />
    );
  },
  // Fills the shared records before the router renders, in the same order as `menu`: defaults
  // first, then the session values on top. Leaving the settings or logging out only shows an
  // alert, as there is no other screen to go to.
  settings: () => {
    Object.assign(myNS, defaultRecords());
    Object.assign(myNS.session, { userID: 123, companyID: 456, flags: 1 });
    // Gives the router a parent with a definite height, the visible part of the window, against
    // which percentage heights can resolve.
    return (
      <div style={{ height: '100dvh' }}>
        <SettingsRouter onBack={() => alert('Back')} onLogout={() => alert('Logout')} />
      </div>
    );
  },
  block: () => <AppSettingsBlockContainer activeTab="general" />,
  help: () => <HelpModule />,
  tiles: () => (
    <ModuleIconGrid
      title={<h1>Tiles</h1>}
      moduleIcons={[
        <ModuleIcon key={1} title="Standard" icon={WorkOutline} />,
        <ModuleIcon key={2} title="Badge" icon={WorkOutline} badge={7} iconColor="success.main" />,
        <ModuleIcon key={3} title="Circular" icon={WorkOutline} iconBackground="circular" />,
        <ModuleIcon key={4} title="Client" icon={CrmOutlined} />,
        <ModuleIcon key={5} title="Contacts" icon={ContactsOutlined} disabled />,
      ]}
    />
  ),
  panes: () => <TwoUpLayout left="Left Hello world" right="Right Hello world" />,
  // The plain editor has its three buttons. The tour after it prepares the guide when the editor
  // mounts and starts it 500 ms later, so the guide's steps don't begin in the same moment as the
  // mount.
  sketch: () => <FormSketch canSave canExit canExport />,
  'sketch-tour': () => <FormSketch onMount={() => setTimeout(sketchGuidedTour().drive, 500)} />,
  // `Broken` throws while React renders it, and the boundary around it shows its fallback with the
  // button given here. An error thrown in a click handler wouldn't reach the boundary.
  failure: () => (
    <ErrorBoundary recoverButton={<Button variant="contained">Back to App</Button>}>
      <Broken />
    </ErrorBoundary>
  ),
};

/**
 * The return type is what lets it stand in JSX; it never returns.
 */
function Broken(): ReactElement {
  throw new Error('broken on purpose');
}

/**
 * A component of its own, because the drawer and notification hooks may only be called while a
 * component renders.
 */
function Drawers(): ReactElement {
  const { openDrawer, closeDrawer, setLoading } = useDrawer();
  const { onSavedSuccessfully, onSaveHandler, onErrorHandler } = useNotifications();
  // Refers to itself inside the panel, so a drawer can open a further drawer, as deep as one
  // likes. That is no endless loop: the inner reference is only called on a click, long after the
  // constant has its value.
  const openAnother = (): string =>
    openDrawer(
      <PanelPage ToolbarProps={{ title: 'User', showBack: true, onBack: closeDrawer }}>
        <Stack spacing={2}>
          <TextField label="User Type" select defaultValue="4">
            <MenuItem value="3">Portal User</MenuItem>
            <MenuItem value="4">Field Agent</MenuItem>
          </TextField>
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
 * `#cards` gives "cards". An empty address or an unknown name finds nothing and falls back to the
 * form. The hash is read once, at loading, so a changed hash needs a reload to take effect.
 */
const Preview = previews[location.hash.slice(1)] ?? previews.form;
const slot = document.getElementById('screen');
if (slot && Preview) {
  // The capital letter of `Preview` makes JSX treat it as a component and not as an HTML tag, so
  // its function runs inside `Spa` and the theme. Without a `#screen` element nothing is mounted
  // and nothing fails.
  createRoot(slot).render(
    <Spa>
      <AppTheme>
        <Preview />
      </AppTheme>
    </Spa>,
  );
}
