/*
 * Wraps the gallery grid in a section with a search button and offers it in a popover on the
 * toolbar. The panel only knows whether the search field is shown; the text and the choice belong
 * to the grid.
 */
import { type ReactElement, useState } from 'react';
import { ToolPopoverButton } from '../../buttons/ToolPopoverButton';
import { CollapsibleSection } from '../picker/CollapsibleSection';
import { ImageGalleryGrid } from './ImageGalleryGrid';

export function ImageGalleryPanel(): ReactElement {
  const [inSearch, setInSearch] = useState(false);
  return (
    <CollapsibleSection
      label={<div className="icon-container">Images</div>}
      onSearch={() => setInSearch(!inSearch)}
    >
      <ImageGalleryGrid inSearch={inSearch} />
    </CollapsibleSection>
  );
}

export const ImageGalleryToolPopover = (): ReactElement => (
  <ToolPopoverButton
    id="toolbar-image-gallery-popover"
    name="Images"
    side="top"
    tool="image-gallery-tool"
    content={<ImageGalleryPanel />}
  />
);
