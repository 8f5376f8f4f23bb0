/*
 * Shows the fields of one user and reports the whole record after each edit. The component keeps
 * its own copy of the record: text boxes, the type select, the group boxes and the child
 * components hand partial changes to one function, which merges them, stores the result and passes
 * it to onChange. For a new user it also loads the groups and ticks the usual ones. Errors come in
 * from outside by field name and are shown beside the field they belong to.
 */
import Box, { type BoxProps } from '@mui/material/Box';
import Checkbox from '@mui/material/Checkbox';
import Divider from '@mui/material/Divider';
import FormControlLabel from '@mui/material/FormControlLabel';
import Typography from '@mui/material/Typography';
import { type ReactElement, useEffect, useRef, useState } from 'react';
import useUserGroups from '../../adapters/hooks/useUserGroups';
import type { AdapterUserDef } from '../../adapters/types';
import { FlatCard } from '../cards/FlatCard';
import { joinSx } from '../sx';
import { EyeButton } from './elements/EyeButton';
import { SubHeading } from './elements/SubHeading';
import type { FieldsProps } from './FormContainer';
import { FormField, type FormFieldProps } from './fields/FormField';
import { PasswordNotice, PriceNotice } from './user/notices';
import { PersonalFields } from './user/PersonalFields';
import { ProfilePhoto } from './user/ProfilePhoto';
import { typeOptions } from './user/type-options';

/** Groups of fields that a form may do without. */
type FieldGroup = 'profilePhoto' | 'meta';

export interface UserFieldsOptions {
  /**
   * Puts the cursor in the User Type select at first; on unless a caller turns it off.
   */
  autoFocus?: boolean;
  /**
   * Nothing is hidden by default. Hiding 'meta' also drops the divider above the personal fields.
   */
  hide?: readonly FieldGroup[];
}

/**
 * The form props are optional here, so the fields can also stand without a FormContainer. The
 * Box's own onChange is left out because this one receives a record, not an event.
 */
type UserFieldsProps = Partial<FieldsProps<AdapterUserDef>> &
  UserFieldsOptions &
  Omit<BoxProps, 'onChange'>;

/** Changes some fields of the record. */
export type ChangeUser = (changes: Partial<AdapterUserDef>) => void;

/** The fields of a user of the company. */
export function UserFields({
  initialValue = {},
  errors = {},
  onChange,
  autoFocus = true,
  hide = [],
  sx,
  ...outer
}: UserFieldsProps): ReactElement {
  // Read once, at mount: a later initialValue doesn't replace what has been typed. To show another
  // user, the component has to be mounted anew, for instance with another key.
  const [user, setUser] = useState(initialValue);
  const [passwordShown, setPasswordShown] = useState(false);
  const { list, data: groups } = useUserGroups();
  // A missing id gives NaN and an id of 0 or '0' gives 0, so each counts as new; '12' doesn't.
  const isNew = !Number(initialValue.id);

  /** What arrives late, such as a photo, goes into the record as it is by then. */
  const latest = useRef(user);
  const change: ChangeUser = (changes) => {
    // Merging into the ref rather than into the state of some render keeps edits made meanwhile.
    // If a name is typed while the groups are loading, the answer's change still holds that name,
    // though its closure dates from the first render.
    latest.current = { ...latest.current, ...changes };
    setUser(latest.current);
    onChange?.(latest.current);
  };

  // Runs once, after mounting. An existing user keeps the groups in the record, so the list isn't
  // even asked for.
  useEffect(() => {
    if (!isNew) return;
    const chooseDefaults = (listed: typeof groups = []): void => {
      // The flag may be the number 1 or the text '1'; String makes both match. With groups 4 (flag
      // '1') and 9 (flag '0') the record gets [4], in place of whatever groups it had.
      const usual = listed.filter((group) => String(group.default) === '1');
      change({ groups: usual.map(({ id }) => id) });
    };
    list().then(chooseDefaults, () => {}); // Without groups there is nothing to choose.
  }, []);

  // Ties a box to the field of the same name: value, change and errors all go by it. The empty
  // text for a missing value keeps the input controlled. Since the further props are spread last,
  // they can override the ones set here.
  const text = (name: keyof AdapterUserDef, label: string, more?: FormFieldProps): ReactElement => (
    <FormField
      label={label}
      value={user[name] ?? ''}
      onChange={({ target }) => change({ [name]: target.value })}
      errors={errors[name]}
      {...more}
    />
  );

  // Taken from the stored record, not from the edited one, so choosing another type neither locks
  // the select nor alters the options while somebody is still editing.
  const { userType } = initialValue;
  // The id is removed first and then added if ticked, so it can't end up in the list twice.
  // Ticking 9 when [4] is chosen gives [4, 9]; unticking 4 then leaves [9].
  const toggleGroup = (id: number | string, chosen: boolean): void => {
    const others = (user.groups ?? []).filter((other) => other !== id);
    change({ groups: chosen ? [...others, id] : others });
  };

  // One column on narrow screens and two from the sm breakpoint; a direct child with the class
  // "wide" takes the full row.
  const grid = {
    display: 'grid',
    gridTemplateColumns: { xs: 'minmax(0, 1fr)', sm: 'repeat(2, minmax(0, 1fr))' },
    gap: 2,
    p: 2,
    '& > .wide': { gridColumn: '1 / -1' },
  };
  // Several parts depend on isNew: the price notice, the required password and the groups card.
  // For an existing user the password notice appears once a new password has been typed.
  return (
    <Box sx={joinSx(grid, sx)} {...outer}>
      {isNew && <PriceNotice />}
      {!hide.includes('profilePhoto') && <ProfilePhoto user={user} change={change} />}
      <FormField
        id="user-type-select"
        label="User Type"
        select
        required
        autoFocus={autoFocus}
        disabled={['6', '7'].includes(String(userType))}
        value={String(user.userType ?? '')}
        onChange={({ target }) => change({ userType: target.value })}
        errors={errors.userType}
        slotProps={{ select: { native: true }, inputLabel: { shrink: true } }}
      >
        {typeOptions(userType).map(([value, label]) => (
          <option key={value} value={value}>
            {label}
          </option>
        ))}
      </FormField>
      <Box sx={{ display: { xs: 'none', sm: 'block' } }} />
      {text('name', 'Name', { required: true })}
      {text('email', 'Email', { required: true, type: 'email' })}
      {text('userName', 'Username', {
        required: true,
        helperText:
          'Username can contain letters, numbers, and the following special characters: _ @ . - ',
      })}
      {text('newPassword', 'Password', {
        type: passwordShown ? 'text' : 'password',
        required: isNew,
        autoComplete: 'new-password',
        helperText: 'Desired password (at least 6 characters)',
        slotProps: {
          input: {
            endAdornment: (
              <EyeButton
                label="toggle password visibility"
                shown={passwordShown}
                onToggle={setPasswordShown}
              />
            ),
          },
        },
      })}
      {(isNew || user.newPassword) && (
        <PasswordNotice isNew={isNew} isSent={user.emailPassword} change={change} />
      )}
      {isNew && groups.length > 0 && (
        <FlatCard className="wide">
          <SubHeading>Groups</SubHeading>
          <span>You can assign the user to any Group.</span>
          {groups.map(({ id, title, default: usual }) => (
            <FormControlLabel
              key={id}
              sx={{ display: 'flex', minHeight: 48 }}
              control={<Checkbox checked={user.groups?.includes(id) ?? false} />}
              onChange={(_, chosen) => toggleGroup(id, chosen)}
              label={
                <>
                  {title}{' '}
                  {String(usual) === '1' && <Typography variant="caption">(default)</Typography>}
                </>
              }
            />
          ))}
        </FlatCard>
      )}
      {!hide.includes('meta') && (
        <>
          <Divider className="wide" />
          <PersonalFields user={user} stored={initialValue} text={text} change={change} />
        </>
      )}
    </Box>
  );
}
