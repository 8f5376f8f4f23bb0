/*
 * Sets a controlled slider next to the number it stands at.
 */
import Slider, { type SliderProps } from '@mui/material/Slider';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import type { ReactElement } from 'react';

interface SliderWithValueProps {
  value: number;
  /**
   * Receives a plain number, though the slider's own type also allows an array, for ranges.
   */
  onChange(value: number): void;
  /**
   * Limits, steps and the like; value and onChange are excluded because this component supplies
   * them.
   */
  SliderProps?: Omit<SliderProps, 'value' | 'onChange'>;
}

/** A slider with its number beside it. */
export const SliderWithValue = ({
  value,
  onChange,
  SliderProps,
}: SliderWithValueProps): ReactElement => (
  <Stack direction="row" spacing={3} sx={{ alignItems: 'center', width: '100%', pl: 1 }}>
    <Slider value={value} onChange={(_, moved) => onChange(Number(moved))} {...SliderProps} />
    <Typography component="output" sx={{ minWidth: '3em', textAlign: 'end' }}>
      {value}
    </Typography>
  </Stack>
);
