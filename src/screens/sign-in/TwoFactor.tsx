import { type ReactElement, useState } from 'react';
import { StageOne } from './StageOne';
import { StageTwo } from './StageTwo';

interface TwoFactorProps {
  phone?: string;
  email?: string;
  /** The code was right. */
  onSuccess?(): void;
}

/** Sends the worker a verification code, then asks for it. */
export function TwoFactor({ phone, email, onSuccess = () => {} }: TwoFactorProps): ReactElement {
  const [isSent, setIsSent] = useState(false);
  if (isSent) return <StageTwo onSuccess={onSuccess} />;
  return <StageOne phone={phone} email={email} onNavigate={() => setIsSent(true)} />;
}
