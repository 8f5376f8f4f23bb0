/*
 * Shows a search field that takes the focus when it appears; the text itself lives with the
 * parent.
 */
import type { ReactElement } from 'react';
import { TldrawUiInput } from 'tldraw';

interface Props {
  value: string;
  onChange(text: string): void;
}

export const SearchInput = ({ value, onChange }: Props): ReactElement => (
  <TldrawUiInput
    className="search-input"
    placeholder="Search"
    autoFocus
    value={value}
    onValueChange={onChange}
  />
);
