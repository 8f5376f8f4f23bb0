/*
 * Collects the code and exchanges it for a token, which is stored before onSuccess lets the
 * sign-in go on. Verification starts at the sixth character, or by the button for another try with
 * the same code.
 */
import LockOpen from '@mui/icons-material/LockOpenOutlined';
import LockOutlined from '@mui/icons-material/LockOutlined';
import Button from '@mui/material/Button';
import { type ReactElement, useState } from 'react';
import { verifyCode } from '../../api/network/sign-in-steps';
import { auth } from '../../pages/sign-in/steps/auth';
import { LabelledInput } from '../../ui/components/forms/elements/LabelledInput';
import { StepCard } from './StepCard';

const LENGTH = 6;

/** Takes the verification code; it goes off by itself once it is complete. */
export function StageTwo({ onSuccess }: { onSuccess(): void }): ReactElement {
  const [code, setCode] = useState('');
  const [verifying, setVerifying] = useState(false);
  const isComplete = code.length === LENGTH;

  const verify = async (entered: string): Promise<void> => {
    setVerifying(true);
    try {
      const { userID, token } = await verifyCode.promise(entered, false);
      // Awaited, so that onSuccess doesn't run before the token has been added; if adding fails,
      // the worker gets the same message as for a wrong code.
      await auth.addOTPToken(userID, token);
      onSuccess();
    } catch {
      window.alert('Unable to verify code.');
    } finally {
      setVerifying(false);
    }
  };
  const change = (text: string): void => {
    setCode(text);
    // Takes the text from the event, because the state of this render is one step behind: when
    // '123456' has been typed, code is still '12345'.
    if (text.length === LENGTH) void verify(text);
  };

  // The code stays in the field after a failure, and submitting sends it again unless a check is
  // running.
  return (
    <StepCard
      icon={LockOutlined}
      title="Check your device"
      onSubmit={() => isComplete && !verifying && void verify(code)}
    >
      <span>We've sent you a code. Enter it below:</span>
      <LabelledInput
        label="Code"
        autoFocus
        value={code}
        onChange={({ target }) => change(target.value)}
        // Phones offer the code from the message; a field of the type "number" wouldn't take it.
        inputProps={{ inputMode: 'numeric', autoComplete: 'one-time-code' }}
      />
      <Button
        type="submit"
        variant="contained"
        startIcon={<LockOpen />}
        disabled={!isComplete || verifying}
      >
        Verify
      </Button>
    </StepCard>
  );
}
