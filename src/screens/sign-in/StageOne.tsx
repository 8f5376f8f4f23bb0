/*
 * Offers a row for each address it is given, by text message or by email, and requests the code by
 * the chosen one. onNavigate runs once the request has succeeded, and TwoFactor then puts StageTwo
 * in place of this card.
 */
import LockOutlined from '@mui/icons-material/LockOutlined';
import MailOutline from '@mui/icons-material/MailOutlineOutlined';
import PhoneOutlined from '@mui/icons-material/PhoneOutlined';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import { type ReactElement, useState } from 'react';
import { type CodeMethod, requestCode } from '../../api/network/sign-in-steps';
import { StepCard } from './StepCard';

interface StageOneProps {
  phone?: string;
  email?: string;
  /** A code is on its way. */
  onNavigate(): void;
}

/** Asks the worker where the verification code should go. */
export function StageOne({ phone, email, onNavigate }: StageOneProps): ReactElement {
  // One flag for both rows: while a code is being requested, neither button can ask for another.
  const [sending, setSending] = useState(false);

  const send = async (method: CodeMethod): Promise<void> => {
    setSending(true);
    try {
      await requestCode.promise(method, false);
      onNavigate();
    } catch {
      // onNavigate is skipped, so the worker stays here and can try again or choose the other
      // address.
      window.alert('Unable to send code to device.');
    } finally {
      setSending(false);
    }
  };

  const row = (address: string, icon: ReactElement, method: CodeMethod): ReactElement => (
    <Stack
      direction="row"
      useFlexGap
      spacing={1}
      sx={{ flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between' }}
    >
      <span style={{ overflowWrap: 'anywhere' }}>{address}</span>
      <Button
        variant="contained"
        startIcon={icon}
        disabled={sending}
        onClick={() => void send(method)}
      >
        Send code
      </Button>
    </Stack>
  );

  // An address that is missing or empty gets no row. The card needs no onSubmit, as a MUI button
  // is of the type "button" unless told otherwise.
  return (
    <StepCard icon={LockOutlined} title="Verification code required">
      <span>
        For your protection, we need to send you a verification code using your preferred method:
      </span>
      {phone && row(phone, <PhoneOutlined />, 'sms')}
      {email && row(email, <MailOutline />, 'email')}
    </StepCard>
  );
}
