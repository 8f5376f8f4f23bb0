/*
 * Frames a step's content as a titled card around a form, so that Enter and a submit button both
 * lead to the step's onSubmit.
 */
import Stack from '@mui/material/Stack';
import type { SvgIconProps } from '@mui/material/SvgIcon';
import type { ComponentType, FormEvent, ReactElement, ReactNode } from 'react';
import { Card } from '../../ui/components/cards/Card';

interface StepCardProps {
  icon: ComponentType<SvgIconProps>;
  title: string;
  children: ReactNode;
  onSubmit?(): void;
}

/** What a company asks for between sign-in and work, each on a card of its own. */
export function StepCard({ icon: Icon, title, children, onSubmit }: StepCardProps): ReactElement {
  const heading = (
    <Stack component="span" direction="row" spacing={1} sx={{ alignItems: 'center' }}>
      <Icon />
      <span>{title}</span>
    </Stack>
  );
  const submit = (event: FormEvent): void => {
    // Needed even without an onSubmit: the browser would otherwise submit the form itself and load
    // the page anew, losing the step.
    event.preventDefault();
    onSubmit?.();
  };
  return (
    <Card component="section" title={heading} PaperProps={{ elevation: 3 }}>
      <Stack component="form" noValidate spacing={2} onSubmit={submit}>
        {children}
      </Stack>
    </Card>
  );
}
