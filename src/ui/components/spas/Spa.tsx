import { ThemeProvider } from '@mui/material/styles';
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import {
  createElement,
  type ReactElement,
  type ReactNode,
  useCallback,
  useEffect,
  useState,
} from 'react';
import { theme } from '../../theme';
import { CompanyProfileProvider } from '../providers/CompanyProfileProvider';
import { DrawerProvider } from '../providers/DrawerProvider';
import { type CompanyProfile, fetchProfile, initialProfile, isEmpty } from './company-profile';

interface SpaProps {
  children?: ReactNode;
  /** The element around the children; anything but a tag name means none. */
  as?: string | null;
  /** The company's profile, also as base64 text. Without it the company server is asked. */
  companyData?: CompanyProfile | string;
}

/** One for the whole page, so that two screens don't ask the same question twice. */
const queries = new QueryClient();

/** The frame around every tree of screens. */
export function Spa({ children, as = 'div', companyData = {} }: SpaProps): ReactElement {
  const [profile, setProfile] = useState<CompanyProfile | undefined>(() =>
    initialProfile(companyData),
  );
  const refresh = useCallback((force?: boolean): void => {
    void fetchProfile(force).then(setProfile);
  }, []);
  const isMissing = isEmpty(profile);
  useEffect(() => {
    if (isMissing) refresh();
  }, [isMissing, refresh]);

  const content = (
    <ThemeProvider theme={theme} storageManager={null}>
      <DrawerProvider>{children}</DrawerProvider>
    </ThemeProvider>
  );
  const wrapper = { fontFamily: theme.typography.fontFamily, height: '100%' };
  return (
    <QueryClientProvider client={queries}>
      <CompanyProfileProvider data={profile} onRefresh={refresh}>
        {typeof as === 'string' ? createElement(as, { style: wrapper }, content) : content}
      </CompanyProfileProvider>
    </QueryClientProvider>
  );
}
