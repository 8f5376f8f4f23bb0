/*
 * Lays out the personal part of a user form: phones, addresses, dates, the kiosk code and notes.
 * It keeps no state; values come from user, and the address and date inputs report through change
 * with just the member that differs. Plain inputs are built by the text function the form passes
 * in. The stored user serves only to tell whether a kiosk code exists and whether it has been
 * retyped.
 */
import Box from '@mui/material/Box';
import Divider from '@mui/material/Divider';
import type { ReactElement } from 'react';
import type { AdapterUserDef } from '../../../adapters/types';
import { AddressAutocomplete } from '../fields/AddressAutocomplete';
import { DateField } from '../fields/DateField';
import type { FormFieldProps } from '../fields/FormField';
import type { ChangeUser } from '../UserFields';

interface PersonalFieldsProps {
  user: AdapterUserDef;
  /** As the form began. */
  stored: AdapterUserDef;
  text(name: keyof AdapterUserDef, label: string, more?: FormFieldProps): ReactElement;
  change: ChangeUser;
}

/**
 * Narrows the names that the address helper accepts to members holding an address as a single
 * text.
 */
type AddressName = 'homeAddress' | 'startAddress' | 'endAddress';

/** What the company knows of a user beside the account. */
export function PersonalFields({ user, stored, text, change }: PersonalFieldsProps): ReactElement {
  // Typing stores the text as it stands, while picking a suggestion replaces it with the joined
  // parts: 3/12 Mill Road, Kew, Victoria, Australia and 3101 become "3/12 Mill Road, Kew,
  // Victoria, Australia, 3101".
  const address = (name: AddressName, label: string, helperText?: string): ReactElement => (
    <AddressAutocomplete
      label={label}
      helperText={helperText}
      value={user[name] ?? ''}
      onChange={({ target }) => change({ [name]: target.value })}
      onSelectAddress={({ street1, city, state, country, postcode }) =>
        change({ [name]: [street1, city, state, country, postcode].join(', ') })
      }
    />
  );
  // Emptying the input passes undefined on, so the change still names the member, only without a
  // day.
  const date = (
    name: 'dob' | 'startDate' | 'endDate',
    label: string,
    helperText?: string,
  ): ReactElement => (
    <DateField
      label={label}
      helperText={helperText}
      value={user[name]}
      onChange={(day) => change({ [name]: day })}
    />
  );
  // A label and its helper text, kept together so that they can't disagree about whether a code is
  // stored. Without "as const" these would be plain arrays instead of pairs.
  const kioskCode = stored.securityKey
    ? (['Kiosk Mode code (stored)', 'Retype to replace 4 digit code'] as const)
    : (['Kiosk Mode code', '4 digit security code for exiting Kiosk Mode'] as const);
  // The input stays empty as long as the code equals the stored one, so an existing code isn't
  // shown. Once the two differ, it shows what was typed.
  const typedCode = user.securityKey === stored.securityKey ? '' : user.securityKey;
  // One element can stand in several places, as React elements are mere descriptions that don't
  // change.
  const line = <Divider className="wide" />;
  return (
    <>
      {text('phone', 'Mobile Phone', { type: 'tel' })}
      {text('jobTitle', 'Job Title')}
      {text('homePhone', 'Home Phone', { type: 'tel' })}
      {address('homeAddress', 'Home Address')}
      {text('emergencyPhone', 'Emergency Contact Phone', { type: 'tel' })}
      {text('emergencyName', 'Emergency Contact Name')}
      {line}
      {date('dob', 'Date Of Birth')}
      {line}
      {date('startDate', 'Start Date', 'Employment / Contract Start Date')}
      {date('endDate', 'End Date', 'Employment / Contract End Date')}
      {text('securityKey', kioskCode[0], {
        // Under this name it stays out of reports.
        name: 'securityKey',
        value: typedCode ?? '',
        helperText: kioskCode[1],
      })}
      <Box sx={{ display: { xs: 'none', sm: 'block' } }} />
      {line}
      {address(
        'startAddress',
        'Start Address',
        'Preferred start location of the working day for this User',
      )}
      {address(
        'endAddress',
        'End Address',
        'Preferred end location of the working day for this User',
      )}
      {text('notes', 'Notes', {
        multiline: true,
        rows: 4,
        className: 'wide',
        helperText: 'Optional notes for this user',
      })}
    </>
  );
}
