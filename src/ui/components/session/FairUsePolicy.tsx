/*
 * Renders the explanation of the single-device rule. Its text is fixed except near the end, where
 * `FurtherAccounts` chooses by permission between a hint to ask the administrator and two controls
 * that run the same handler from `useAddUser`. Permissions and the administrator's name come from
 * context, so what is shown depends on the providers around it.
 */
import PersonAdd from '@mui/icons-material/PersonAddOutlined';
import Button from '@mui/material/Button';
import Link from '@mui/material/Link';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { type ReactElement, useContext } from 'react';
import { stringAsBoolean } from '../../helpers/util';
import { CompanyProfileContext } from '../providers/CompanyProfileProvider';
import { PermissionsContext } from '../providers/PermissionsProvider';
import { useAddUser } from './useAddUser';

/**
 * Pairs of a label and its text. The label is also the React key of its list item, so no two may
 * be the same.
 */
const reasons = [
  [
    'Enhanced Data Security',
    'A shared login makes it hard to keep company data from the wrong eyes.',
  ],
  ['Improved Accountability', 'With individual accounts, every change has a name beside it.'],
  [
    'Compliance Ready',
    'Many standards ask that each person signs in with an account of their own.',
  ],
  [
    'Streamlined Troubleshooting',
    'Support finds a problem sooner when an account belongs to one person.',
  ],
];

/** Why an account works on one device at a time, and how to get accounts for the others. */
export function FairUsePolicy(): ReactElement {
  return (
    <Stack spacing={3}>
      <Typography variant="h3">
        Prioritizing Security &amp; Fair Use for a Better Experience
      </Typography>
      <span>
        At Quillaven, data security and business efficiency come first. That is why there is a
        single-device access policy per user login.
      </span>
      <div>
        <Typography variant="h4">Here's why this matters:</Typography>
        <ol>
          {reasons.map(([label, text]) => (
            <li key={label}>
              <b>{label}:</b> {text}
            </li>
          ))}
        </ol>
      </div>
      <div>
        <Typography variant="h4">What This Means for You</Typography>
        <ol>
          <li>Our Fair Use Policy requires a unique login for each team member.</li>
          <li>
            You may use several devices, but not at the same time. When you switch, the device
            before shows a notice with the choice to "Continue" there.
          </li>
        </ol>
      </div>
      <FurtherAccounts />
      <span>
        Thank you for your understanding as we prioritise security and usability across Quillaven.
      </span>
    </Stack>
  );
}

function FurtherAccounts(): ReactElement {
  const { permissions } = useContext(PermissionsContext);
  const { superAdminName } = useContext(CompanyProfileContext);
  // Called before the permission is looked at, since hooks have to run in the same order at each
  // render, also when no button is shown.
  const addUser = useAddUser();
  // The permission is converted first because a plain test would take a text such as "0" for true.
  if (!stringAsBoolean(permissions.userUserCreate)) {
    // The space belongs to the name because JSX drops the line break before it: "Ana" gives
    // "Administrator (Ana).", and without a name the sentence ends in "Administrator."
    const name = superAdminName ? ` (${superAdminName})` : '';
    return (
      <span>
        If additional accounts are required for your team, contact your Quillaven Administrator
        {name}.
      </span>
    );
  }
  return (
    <Stack spacing={2} sx={{ alignItems: 'start' }}>
      <span>
        If additional accounts are required for your team, you can{' '}
        <Link component="button" onClick={addUser} sx={{ verticalAlign: 'baseline' }}>
          add them now
        </Link>
        . After adding the user, they will be able to log in using their credentials.
      </span>
      <Button variant="contained" startIcon={<PersonAdd />} onClick={addUser}>
        Add User
      </Button>
    </Stack>
  );
}
