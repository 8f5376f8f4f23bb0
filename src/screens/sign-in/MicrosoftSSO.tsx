/*
 * Holds the typed login code and, on submit, passes it with onSuccess to
 * sso.handleMicrosoftSignIn. What follows success or cancelling is up to the caller, such as
 * SSO.tsx, which shows this form in a drawer.
 */
import Button from '@mui/material/Button';
import Paper from '@mui/material/Paper';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { type FormEvent, type ReactElement, useId, useState } from 'react';
import { sso } from '../../pages/sign-in/sso';
import { LabelledInput } from '../../ui/components/forms/elements/LabelledInput';
import { MicrosoftLogoSvg } from './MicrosoftLogoSvg';

interface MicrosoftSSOProps {
  initialValue?: string;
  /** The provider has vouched for the worker; the sign-in itself goes on. */
  onSuccess(): void;
  onCancel(): void;
}

/** Asks for the code under which the company lets its people sign in with Microsoft. */
export function MicrosoftSSO({
  initialValue = '',
  onSuccess,
  onCancel,
}: MicrosoftSSOProps): ReactElement {
  // The initial value merely seeds the field; a later change of the prop doesn't alter what stands
  // there.
  const [code, setCode] = useState(initialValue);
  // A generated id ties the hint to the input for screen readers, without clashing when the form
  // is on the page twice.
  const hint = useId();
  const submit = (event: FormEvent): void => {
    event.preventDefault();
    // Keyboards may add a blank after a completed word: 'copperline ' goes out as 'copperline',
    // while the field keeps what was typed. The form has noValidate, so the browser doesn't hold
    // back an empty code.
    void sso.handleMicrosoftSignIn(code.trim(), false, onSuccess);
  };
  return (
    <Paper elevation={3} sx={{ maxWidth: 450, mx: 'auto', p: 3 }}>
      <Stack component="form" noValidate spacing={2} onSubmit={submit}>
        <Stack direction="row" spacing={2} sx={{ alignItems: 'center' }}>
          <MicrosoftLogoSvg style={{ flex: 'none' }} />
          <Typography variant="h2">Sign in With Microsoft</Typography>
        </Stack>
        <LabelledInput
          label="Login Code"
          required
          autoFocus
          value={code}
          onChange={({ target }) => setCode(target.value)}
          aria-describedby={hint}
          inputProps={{ autoComplete: 'off', autoCapitalize: 'none', spellCheck: false }}
        />
        <Typography id={hint} variant="body2">
          Your Login Code is provided by your account administrator
        </Typography>
        <Stack
          direction="row"
          useFlexGap
          spacing={1}
          sx={{ flexWrap: 'wrap', justifyContent: 'end' }}
        >
          <Button onClick={onCancel}>Cancel</Button>
          <Button type="submit" variant="contained">
            Continue
          </Button>
        </Stack>
      </Stack>
    </Paper>
  );
}
