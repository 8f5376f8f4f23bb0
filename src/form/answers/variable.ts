import { myNS } from '../../namespace';

/** What "company_" or "user_" and a name stand for. */
export function variable(id: string): string {
  const { companyVars, userVars } = myNS.session;
  if (id.includes('company_')) return textIn(companyVars, id.slice('company_'.length));
  if (id.includes('user_')) return textIn(userVars, id.slice('user_'.length));
  return '';
}

/** The text of a company's or a worker's variable, empty when there is none. */
export const textIn = (variables: Record<string, unknown> | null, name: string): string =>
  variables && Object.hasOwn(variables, name) ? String(variables[name] ?? '') : '';
