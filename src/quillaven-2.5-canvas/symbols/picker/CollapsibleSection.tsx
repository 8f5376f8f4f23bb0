/*
 * Folds its children away under a header with a search button and a button that opens or closes
 * the panel. The panel itself holds whether it is open; searching is left to the parent.
 */
import { type ReactElement, type ReactNode, useState } from 'react';
import './picker.css';
import { SmallButton } from './SmallButton';

interface Props {
  label?: ReactNode;
  isExpanded?: boolean;
  onSearch(): void;
  children: ReactNode;
}

/** A panel with a header, which people fold away to see more of the sheet. */
export function CollapsibleSection({
  label = '',
  isExpanded: isExpandedAtStart = true,
  onSearch,
  children,
}: Props): ReactElement {
  // The prop counts only at the first render; a later change of it doesn't fold the panel.
  const [isExpanded, setIsExpanded] = useState(isExpandedAtStart);
  return (
    <div className="picker">
      <div className="button-collapsible">
        <div className="tlui-button__label">{label}</div>
        <SmallButton icon="search" title="Search" onClick={onSearch} />
        <SmallButton
          icon={isExpanded ? 'chevron-up' : 'chevron-down'}
          title={isExpanded ? 'Collapse' : 'Expand'}
          onClick={() => setIsExpanded(!isExpanded)}
        />
      </div>
      <div className="picker-content" hidden={!isExpanded}>
        {children}
      </div>
    </div>
  );
}
