import { useContext } from 'react';
import type { DetailRow, DetailRows, Id } from '../../../../adapters/types';
import { CompanyProfileContext } from '../../../providers/CompanyProfileProvider';

/** A field that the company has for all records of an area. */
interface CustomVariable {
  area: string;
  name: string;
  type: string;
  value: string;
  extra: string;
}

interface WithDetails {
  id?: Id;
  custom?: DetailRows;
}

/** The company's own fields for an area, and a record that has them too if it is new. */
export function useCustomVariables<Item extends WithDetails>(
  area = 'client',
  initialValue = {} as Item,
): { customFieldValues: DetailRow[]; value: Item & { custom: DetailRow[] } } {
  const { customVariables } = useContext(CompanyProfileContext);
  const variables: CustomVariable[] = Array.isArray(customVariables) ? customVariables : [];
  const customFieldValues = variables
    .filter((variable) => variable.area === area)
    .map(({ name, type, value, extra }) => ({ type: name, datatype: type, value, extra }));
  const own = Object.values(initialValue.custom ?? []);
  const isStored = initialValue.id && String(initialValue.id) !== '0';
  const custom = isStored ? own : [...own, ...customFieldValues];
  return { customFieldValues, value: { ...initialValue, custom } };
}
