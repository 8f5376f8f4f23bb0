import type { MarkupHelper } from '../../shell/template-helpers';
import { openForm } from '../open-form';
import type { FormElement, RepeatIndex } from '../types';

/** Makes a template helper that tells how many files an answer has in one of its members. */
export const countText =
  (member: string, none: string, one: string, several: string): MarkupHelper =>
  ({ id }: FormElement, repeatIndex: RepeatIndex): string => {
    openForm.checkIfObjectIsValid(id, repeatIndex);
    const value = openForm.storeData?.[id]?.[repeatIndex]?.value as Record<string, object> | null;
    const count = Object.keys(value?.[member] ?? {}).length;
    return [none, one][count] ?? `${count} ${several}`;
  };
