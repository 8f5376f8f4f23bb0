/*
 * Keeps an editable copy of the kept credentials, with the password emptied, and hands it to
 * handleLogin on submit or once on mount. The kept password itself goes no further than the
 * placeholder of the password field. A new initialValue object from the caller throws away what
 * has been typed and starts over.
 */
import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import Stack from '@mui/material/Stack';
import { type FormEvent, type ReactElement, useEffect, useState } from 'react';
import { selectText } from '../../page-kit';
import type { Credentials } from '../../ui/adapters/types';
import { LabelledInput } from '../../ui/components/forms/elements/LabelledInput';
import { LoginButton } from './LoginButton';
import { Logo } from './Logo';
import { PasswordField } from './PasswordField';
import { useLogin } from './useLogin';

interface LoginFormProps {
  initialValue: Credentials;
  logoUrl?: string;
  signInOnMount?: boolean;
}

/**
 * Without "as const" the value 'go' would widen to string, which React's type for enterKeyHint
 * doesn't accept.
 */
const plainText = {
  autoComplete: 'off',
  autoCapitalize: 'none',
  autoCorrect: 'off',
  spellCheck: false,
  enterKeyHint: 'go',
} as const;

const tickBox = { display: 'flex', minHeight: 48 };

export function LoginForm({
  initialValue,
  logoUrl,
  signInOnMount = false,
}: LoginFormProps): ReactElement {
  const [details, setDetails] = useState({ ...initialValue, password: '' });
  const { loggingIn, handleLogin, Error: refusal, Drawer } = useLogin();

  const [known, setKnown] = useState(initialValue);
  // Compared by identity, so a new object with equal fields resets the form too. Setting state
  // while rendering makes React render again before the old account's text reaches the screen.
  if (known !== initialValue) {
    // The account that stood here is forgotten.
    setKnown(initialValue);
    setDetails({ ...initialValue, password: '' });
  }

  // The empty list ties this to the mount: details are those of the first render, and a later
  // change of signInOnMount does nothing.
  useEffect(() => {
    if (signInOnMount) void handleLogin(details);
  }, []);

  const change = (changes: Partial<Credentials>): void => setDetails({ ...details, ...changes });
  const submit = (event: FormEvent<HTMLElement>): void => {
    event.preventDefault();
    // A phone's keyboard would hide the answer.
    event.currentTarget.querySelector<HTMLElement>('input:focus')?.blur();
    void handleLogin(details);
  };

  const { company, username } = initialValue;
  // With 'copperline' and 'ravi' kept, typing 'ravi2' takes the placeholder away, and typing
  // 'ravi' again brings it back.
  const isRemembered = details.company === company && details.username === username;
  // Without a kept company the username is a mere suggestion, and focus passes the field to
  // selectText as long as it is unchanged. Otherwise this is undefined, which no typed text
  // equals.
  const suggestedName = company === '' ? username : undefined;

  const form = (
    <Stack component="form" noValidate onSubmit={submit} spacing={2}>
      <Logo url={logoUrl} />
      <LabelledInput
        label="Company"
        name="company"
        required
        value={details.company}
        onChange={({ target }) => change({ company: target.value })}
        inputProps={plainText}
      />
      <LabelledInput
        label="Username"
        name="username"
        required
        value={details.username}
        onChange={({ target }) => change({ username: target.value })}
        onFocus={({ target }) => details.username === suggestedName && selectText(target)}
        inputProps={plainText}
      />
      <PasswordField
        value={details.password}
        placeholder={isRemembered ? initialValue.password : ''}
        onChange={(password) => change({ password })}
      />
      <div>
        <FormControlLabel
          label="Remember me"
          control={<Checkbox checked={details.remember} />}
          onChange={(_, remember) => change({ remember })}
          sx={tickBox}
        />
        <FormControlLabel
          label="Automatically sign me in"
          control={<Checkbox checked={details.autoSignOn} />}
          onChange={(_, autoSignOn) => change({ autoSignOn })}
          sx={tickBox}
        />
      </div>
      {refusal}
      <LoginButton loggingIn={loggingIn} />
    </Stack>
  );
  // The drawer stands beside the form, not in it: React hands a submit event up through parent
  // components, so a form inside the drawer would also run this one's submit.
  return (
    <>
      {form}
      {Drawer}
    </>
  );
}
