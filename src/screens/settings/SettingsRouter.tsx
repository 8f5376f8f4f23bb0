/*
 * Runs the settings as a small app of their own, with an index and its pages under a router that
 * keeps its place in memory and leaves the address bar alone. On mounting, the session and
 * settings are copied into the store and useAppSettings is asked to read; the pages appear once
 * all six groups are there. A page gets its group as starting values, and its save goes through
 * thenIndex, which returns to the index afterwards. The device's back button closes everything,
 * while the one in a page's toolbar leads to the index.
 */
import Box from '@mui/material/Box';
import { type ReactElement, type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { MemoryRouter, Navigate, Route, Routes, useLocation, useNavigate } from 'react-router';
import { Page } from '../components/Page';
import { useNSStore } from '../stores/useNSStore';
import { GeneralFields } from './GeneralFields';
import { Index } from './Index';
import { InvoicesFields } from './InvoicesFields';
import { JobsFields } from './JobsFields';
import { SettingsSectionContainer } from './layout';
import { PhotosFields } from './PhotosFields';
import { PurchasesFields } from './PurchasesFields';
import { QuotesFields } from './QuotesFields';
import { TroubleshootingFields } from './troubleshooting/TroubleshootingFields';
import { useAppSettings } from './useAppSettings';

interface SettingsRouterProps {
  /** The page to begin with, such as "troubleshooting". */
  initialUrl?: string;
  onBack(): void;
  onLogout(): void;
}

/** The settings, for a drawer over any screen. Where people are in them is nobody else's business. */
export const SettingsRouter = ({
  initialUrl = '',
  ...actions
}: SettingsRouterProps): ReactElement => (
  <MemoryRouter initialEntries={[`/${initialUrl}`]}>
    <AppSettingsContainer>
      <SettingsRoutes {...actions} />
    </AppSettingsContainer>
  </MemoryRouter>
);

const AppSettingsContainer = ({ children }: { children: ReactNode }): ReactElement => (
  <Box
    sx={{
      position: 'relative',
      zIndex: 1,
      width: '100%',
      height: '100%',
      bgcolor: 'bodyBackground.main',
    }}
  >
    {children}
  </Box>
);

function SettingsRoutes({
  onBack,
  onLogout,
}: Omit<SettingsRouterProps, 'initialUrl'>): ReactElement | null {
  const store = useAppSettings();
  const isLoggedIn = useNSStore((records) => records.isLoggedIn());
  const navigate = useNavigate();
  const toIndex = (): void => void navigate('/');
  const here = useRef('');
  // A new key comes with each navigation, even to the same path, so it tells one visit to a page
  // from another.
  here.current = useLocation().key;
  const read = useRef(store.read);
  // A layout effect runs before the browser paints, so the store is brought up to date before
  // anything is seen. The ref keeps the first read, and the empty list keeps later drawings from
  // reading again.
  useLayoutEffect(() => {
    useNSStore.getState().setSessionFromNS();
    useNSStore.getState().setSettingsFromNS();
    void read.current();
  }, []);
  // Stands before the early return below, so a back press already closes the settings while they
  // load.
  useBackButton(onBack);

  const { general, photos, jobs, invoices, quotes, purchases } = store.settings;
  // An empty group counts as present. Until all are there no route is drawn, so the page asked for
  // in initialUrl isn't redirected in the meantime.
  if (!general || !photos || !jobs || !invoices || !quotes || !purchases) return null;

  /** Leaves the page once its values are kept, unless the person has left it by then. */
  const thenIndex =
    <Value,>(save: (value: Value) => Promise<unknown>) =>
    async (value: Value): Promise<void> => {
      const page = here.current;
      // If this rejects, the page stays open and the rejection goes on to the caller.
      await save(value);
      // Say a save begins on Quotes and the worker goes back and opens Photos: the key has
      // changed, so the late save doesn't throw them out of Photos.
      if (here.current === page) toIndex();
    };
  // A plain function and not a component, because Routes accepts only Route and Fragment children.
  const section = (path: string, title: string, fields: ReactElement): ReactElement => (
    <Route
      path={path}
      element={
        // Each begins at its top.
        <Page
          key={path}
          showFooter={false}
          ToolbarProps={{ title, showBack: true, onBack: toIndex }}
        >
          <SettingsSectionContainer>{fields}</SettingsSectionContainer>
        </Page>
      }
    />
  );

  // The "*" route matches when no other does, wherever it stands. Signed out, /quotes has no
  // route, so it ends at the index.
  return (
    <Routes>
      <Route
        index
        element={
          <Page showFooter={false} ToolbarProps={{ title: 'Settings', showBack: true, onBack }}>
            <Index onLogout={onLogout} />
          </Page>
        }
      />
      <Route path="*" element={<Navigate to="/" replace />} />
      {section(
        'general',
        'General',
        <GeneralFields
          initialValue={general}
          onSave={thenIndex((value) => store.update({ general: value }))}
        />,
      )}
      {section(
        'photos',
        'Photos',
        <PhotosFields
          initialValue={photos}
          onSave={thenIndex((value) => store.update({ photos: value }))}
        />,
      )}
      {isLoggedIn &&
        section(
          'jobs',
          'Jobs',
          <JobsFields
            initialValue={jobs}
            onSave={thenIndex((value) => store.update({ jobs: value }))}
          />,
        )}
      {isLoggedIn &&
        section(
          'invoices',
          'Invoices',
          <InvoicesFields initialValue={invoices} onSave={thenIndex(store.updateInvoices)} />,
        )}
      {isLoggedIn &&
        section(
          'quotes',
          'Quotes',
          <QuotesFields initialValue={quotes} onSave={thenIndex(store.updateQuotes)} />,
        )}
      {isLoggedIn &&
        section(
          'purchases',
          'Purchases',
          <PurchasesFields initialValue={purchases} onSave={thenIndex(store.updatePayments)} />,
        )}
      {section('troubleshooting', 'Troubleshooting', <TroubleshootingFields />)}
    </Routes>
  );
}

/** While the settings are open, a press closes all of them, from whichever page. */
function useBackButton(onBack: () => void): void {
  const latest = useRef(onBack);
  // The listener is bound once, on mounting; through the ref it still calls the newest onBack.
  latest.current = onBack;
  useEffect(() => {
    const goBack = (press: Event): void => {
      press.preventDefault();
      press.stopPropagation();
      latest.current();
    };
    // Tells code outside the settings that they are open, so it must be set back when they
    // unmount.
    window.inNewSettings = true;
    document.addEventListener('backbutton', goBack);
    return () => {
      window.inNewSettings = false;
      document.removeEventListener('backbutton', goBack);
    };
  }, []);
}
