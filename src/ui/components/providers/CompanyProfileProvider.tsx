import { createContext, type ReactElement, type ReactNode, useMemo } from 'react';
import type { CompanyProfile } from '../spas/company-profile';

export interface CompanyContext extends CompanyProfile {
  /** The area code that phone numbers begin with when nobody chose one. */
  getAreaCode(): string;
  /** Loads the profile again; forced, it asks the server even if it has answered already. */
  onRefresh(force?: boolean): void;
}

interface CompanyProfileProviderProps {
  data?: CompanyProfile;
  onRefresh?(force?: boolean): void;
  children?: ReactNode;
}

const contextOf = (
  data?: CompanyProfile,
  onRefresh: CompanyContext['onRefresh'] = () => {},
): CompanyContext => ({
  onRefresh,
  ...data,
  getAreaCode: () => data?.defaultAreaCode || '+61',
});

export const CompanyProfileContext = createContext(contextOf());

export function CompanyProfileProvider({
  data,
  onRefresh,
  children,
}: CompanyProfileProviderProps): ReactElement {
  const context = useMemo(() => contextOf(data, onRefresh), [data, onRefresh]);
  return <CompanyProfileContext value={context}>{children}</CompanyProfileContext>;
}
