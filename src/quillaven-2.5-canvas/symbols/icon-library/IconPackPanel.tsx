/*
 * Shows one pack with a header for going back and searching, above the grid of its symbols. The
 * selection component owns the chosen symbol and hands it to the grid through context, so the
 * panel in between needn't know it; the pack itself belongs to the parent, which gets an id
 * through setIconPack().
 */
import { type ReactElement, useState } from 'react';
import { iconPackCatalogue } from '../packs/catalogue';
import { CollapsibleSection } from '../picker/CollapsibleSection';
import { SmallButton } from '../picker/SmallButton';
import { IconPackGrid } from './IconPackGrid';
import { iconPickerMemory } from './packs';
import { SelectedIconContext } from './selected-icon';

interface SelectionProps {
  iconPack: string;
  setIconPack(id: string): void;
}

/** Holds the chosen symbol. Going back gives up the symbol first, and then the pack. */
export function IconPackSelection({ iconPack, setIconPack }: SelectionProps): ReactElement {
  const [selectedIcon, setSelectedIcon] = useState(iconPickerMemory.selectedIcon);
  function updateIcon(name?: string): void {
    // The memory outlives this component, so the choice is there again at the next mount.
    iconPickerMemory.selectedIcon = name;
    setSelectedIcon(name);
  }
  return (
    <SelectedIconContext value={{ selectedIcon, updateIcon }}>
      <IconPackPanel
        iconPack={iconPack}
        onBack={() => (selectedIcon ? setSelectedIcon(undefined) : setIconPack(''))}
      />
    </SelectedIconContext>
  );
}

interface PanelProps {
  iconPack?: string;
  onBack(): void;
}

export function IconPackPanel({ iconPack = 'pest', onBack }: PanelProps): ReactElement | null {
  const [inSearch, setInSearch] = useState(false);
  const pack = iconPackCatalogue.find(({ id }) => id === iconPack);
  // An id that the catalogue doesn't list shows nothing; the default 'pest' is for undefined only.
  if (!pack) return null;
  return (
    <CollapsibleSection
      label={
        <div className="icon-container">
          <SmallButton icon="back-arrow" title="Back" onClick={onBack} />
          <SmallButton icon={pack.icon} title={pack.title} />
          {pack.title}
        </div>
      }
      onSearch={() => setInSearch(!inSearch)}
    >
      <IconPackGrid iconPack={iconPack} inSearch={inSearch} />
    </CollapsibleSection>
  );
}
