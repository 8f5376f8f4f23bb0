/*
 * Offers address suggestions under a text field and turns the chosen one into an address. Each
 * keystroke goes to the caller at once, while the request for suggestions waits for a pause in
 * typing. An answer is shown if its text is still the current one. Choosing a suggestion closes
 * the list, fetches the place's details and hands the parts to onSelectAddress. If there is no
 * maps service, it works as an ordinary field.
 */
import Close from '@mui/icons-material/Close';
import Box from '@mui/material/Box';
import IconButton from '@mui/material/IconButton';
import MenuItem from '@mui/material/MenuItem';
import MenuList from '@mui/material/MenuList';
import Paper from '@mui/material/Paper';
import { type ChangeEvent, type ReactElement, useEffect, useRef, useState } from 'react';
import type { Address } from '../../../adapters/types';
import { FormField, type FormFieldProps } from './FormField';
import { addressOf, type Prediction, places } from './places';

type AddressAutocompleteProps = FormFieldProps & {
  value: string;
  onChange(event: ChangeEvent<HTMLInputElement>): void;
  onSelectAddress?(address: Address): void;
};

/**
 * Milliseconds without typing before a request is made.
 */
const PAUSE = 200;
/**
 * Shorter texts ask for nothing and close the list: "m" is too short, "mi" is enough.
 */
const LEAST = 2;

/** An address in one line, with suggestions where the page has the maps service. */
export function AddressAutocomplete({
  onChange,
  onSelectAddress = () => {},
  ...field
}: AddressAutocompleteProps): ReactElement {
  const [predictions, setPredictions] = useState<readonly Prediction[]>([]);
  const close = (): void => setPredictions([]);
  // The waiting request; kept in a ref so that a change to it doesn't render anew.
  const due = useRef<ReturnType<typeof setTimeout>>(undefined);
  /** An answer counts for the text that stands there now. */
  const asked = useRef('');
  // Stops a request that is still waiting when the field leaves the page.
  useEffect(() => () => clearTimeout(due.current), []);

  const predict = (input: string): void => {
    const service = places();
    if (!service) return;
    new service.AutocompleteService().getPlacePredictions({ input }, (found, status) => {
      // Answers may arrive out of order. If "mi" is answered after the text has become "mil", the
      // comparison drops it.
      if (status === 'OK' && found && asked.current === input) setPredictions(found);
    });
  };

  const change = (event: ChangeEvent<HTMLInputElement>): void => {
    const { value } = event.target;
    onChange(event);
    clearTimeout(due.current);
    // Noted for short texts too, so that a late answer to a longer text can't reopen the list.
    asked.current = value;
    if (value.length < LEAST) close();
    else due.current = setTimeout(() => predict(value), PAUSE);
  };

  const choose = ({ place_id }: Prediction): void => {
    clearTimeout(due.current);
    // No request is ever made for an empty text, so answers still under way match nothing and the
    // list stays closed.
    asked.current = '';
    close();
    const service = places();
    if (!service) return;
    // The service wants an element to write attributions into; a detached one will do. The text in
    // the field isn't altered here: that is up to whoever handles onSelectAddress.
    const details = new service.PlacesService(document.createElement('div'));
    details.getDetails({ placeId: place_id }, (place, status) => {
      if (status === 'OK' && place) onSelectAddress(addressOf(place));
    });
  };

  return (
    <Box sx={{ position: 'relative' }}>
      <FormField {...field} onChange={change} onKeyUp={({ key }) => key === 'Escape' && close()} />
      {predictions.length > 0 && (
        <Paper
          elevation={3}
          sx={{
            position: 'absolute',
            top: '100%',
            left: 0,
            zIndex: 9999,
            display: 'flex',
            width: '100%',
          }}
        >
          <MenuList sx={{ flex: 1, minWidth: 0 }}>
            {predictions.map((prediction) => (
              <MenuItem
                key={prediction.place_id}
                onClick={() => choose(prediction)}
                sx={{ whiteSpace: 'normal' }}
              >
                {prediction.description}
              </MenuItem>
            ))}
          </MenuList>
          <IconButton aria-label="Close" onClick={close} sx={{ alignSelf: 'start' }}>
            <Close />
          </IconButton>
        </Paper>
      )}
    </Box>
  );
}
