/*
 * Holds two notices for a user form, one about what another user costs and one about the password
 * e-mail. The price comes from the company profile in the context, while the password notice works
 * from its props alone and reports the checkbox through change.
 */
import Alert from '@mui/material/Alert';
import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import { type ReactElement, useContext } from 'react';
import { FlatCard } from '../../cards/FlatCard';
import { CompanyProfileContext } from '../../providers/CompanyProfileProvider';
import type { ChangeUser } from '../UserFields';

interface Subscription {
  payPerUser?: boolean;
  payPerUserCustom?: number | string;
}

/**
 * Used when the subscription names no usable price of its own.
 */
const USUAL_PRICE = 29.99;

/** What another user costs the company. */
export function PriceNotice(): ReactElement {
  const profile = useContext(CompanyProfileContext);
  // Object() turns a missing or null subscription into an empty object, so that taking it apart
  // can't throw.
  const { payPerUser, payPerUserCustom } = Object(profile.subscription) as Subscription;
  // Only a literal true counts; a value such as 1 or "true" leads to the general notice without a
  // price.
  if (payPerUser !== true) {
    return (
      <Alert severity="info" className="wide">
        Adding users may affect your Quillaven monthly subscription.
      </Alert>
    );
  }
  // The text "12.5" becomes 12.5 and is shown as 12.50. An empty text, 0 or something that isn't a
  // number is falsy after Number() and gives 29.99.
  const price = Number(payPerUserCustom) || USUAL_PRICE;
  return (
    <Alert severity="info" className="wide">
      By adding this user, <b>${price.toFixed(2)}</b>* will be added to your Quillaven Monthly
      Subscription
      <small style={{ display: 'block' }}>* Excludes GST for Australian subscribers.</small>
    </Alert>
  );
}

interface PasswordNoticeProps {
  isNew: boolean;
  isSent?: boolean;
  change: ChangeUser;
}

/** A new user always gets the password by e-mail; for the others it's a choice. */
export function PasswordNotice({
  isNew,
  isSent = false,
  change,
}: PasswordNoticeProps): ReactElement {
  // For a new user isSent and change play no part, as there is nothing to choose.
  if (isNew) {
    return (
      <Alert severity="info" className="wide">
        A password notification email will be sent to the user's email address.
      </Alert>
    );
  }
  // MUI passes the label's onChange down to the checkbox, where the second argument is the new
  // checked state.
  return (
    <FlatCard className="wide">
      <FormControlLabel
        label="Send new password notification email to the user."
        control={<Checkbox checked={isSent} />}
        onChange={(_, emailPassword) => change({ emailPassword })}
      />
    </FlatCard>
  );
}
