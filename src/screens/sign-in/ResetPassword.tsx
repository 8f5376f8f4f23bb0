/*
 * Takes a new password twice, checks it against the company's rules and sends it off. The button
 * asks for no more than a minimum length and two equal entries; the rules themselves are checked
 * on saving, and what they object to appears in the error list.
 */
import TimerOff from '@mui/icons-material/TimerOffOutlined';
import Button from '@mui/material/Button';
import { type ReactElement, useState } from 'react';
import { resetPassword } from '../../api/network/sign-in-steps';
import type { Id } from '../../core/values';
import { passwordProblem, passwordTexts } from '../../pages/sign-in/steps/password-rules';
import { LabelledInput } from '../../ui/components/forms/elements/LabelledInput';
import { useErrors } from '../components/ErrorList';
import { useNSStore } from '../stores/useNSStore';
import { StepCard } from './StepCard';

export {
  COMPLEXITY_NO_USER,
  COMPLEXITY_SYMBOLS,
  COMPLEXITY_UPPERCASE,
} from '../../pages/sign-in/steps/password-rules';

/** True, or what the company holds against the password. */
export const validatePassword = (
  password: string,
  username: string,
  complexity?: unknown,
  length?: unknown,
): true | string =>
  passwordProblem(password, { username, complexity, length }, passwordTexts(length)) ?? true;

interface ResetPasswordProps {
  userID: Id;
  companyID: Id;
  username: string;
  passwordComplexity?: number;
  passwordLength?: number;
  /** The new password counts. */
  onSuccess?(): void;
}

/**
 * The length must exceed this: 'ab' leaves the button disabled, 'abc' typed twice enables it.
 */
const MORE_THAN = 2;

/** Replaces an expired password. */
export function ResetPassword({
  userID,
  companyID,
  username,
  passwordComplexity,
  passwordLength,
  onSuccess = () => {},
}: ResetPasswordProps): ReactElement {
  const [password, setPassword] = useState('');
  const [repeated, setRepeated] = useState('');
  const [saving, setSaving] = useState(false);
  const { setErrors, ErrorList } = useErrors();
  const isReady = password.length > MORE_THAN && password === repeated;

  const save = async (): Promise<void> => {
    const verdict = validatePassword(password, username, passwordComplexity, passwordLength);
    // An empty list clears the complaint of an earlier try.
    setErrors(verdict === true ? [] : [verdict]);
    // Compare with true itself: a complaint is a string, and a non-empty string is truthy as well.
    if (verdict !== true) return;
    setSaving(true);
    try {
      await resetPassword(userID, companyID, password, false);
      // The store takes over the settings first, so that onSuccess finds them there.
      useNSStore.getState().setSettingsFromNS();
      onSuccess();
    } catch {
      window.alert('Unable to reset password.');
    } finally {
      // After a failure the card stays as it was, with both entries, and can be submitted again.
      setSaving(false);
    }
  };

  // Called as a function, not used as a component: a component defined in here would be a new type
  // at each render, and React would replace the input and lose its focus while the worker types.
  const field = (label: string, value: string, change: (text: string) => void): ReactElement => (
    <LabelledInput
      label={label}
      type="password"
      value={value}
      onChange={({ target }) => change(target.value)}
      inputProps={{ autoComplete: 'new-password' }}
    />
  );

  // The button stays enabled during a save; the check of saving in onSubmit is what holds back a
  // second request.
  return (
    <StepCard
      icon={TimerOff}
      title="Password expired"
      onSubmit={() => isReady && !saving && void save()}
    >
      <span>Your security policy requires that you set a new password:</span>
      {field('New Password', password, setPassword)}
      {field('Re-type Password', repeated, setRepeated)}
      {ErrorList}
      <Button type="submit" variant="contained" disabled={!isReady} sx={{ alignSelf: 'end' }}>
        Save
      </Button>
    </StepCard>
  );
}
