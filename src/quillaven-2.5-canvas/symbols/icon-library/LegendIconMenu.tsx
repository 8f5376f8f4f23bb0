/*
 * Lets people pick a pack of symbols and then a symbol, in a popover of the legend tool. While no
 * pack is chosen the list of packs shows; a choice goes into React state, which draws the panel,
 * and into a memory outside React, from which the menu starts when it is mounted again.
 */
import { type ReactElement, useEffect, useState } from 'react';
import { AssetRecordType, useEditor } from 'tldraw';
import { ButtonRadioGroup } from '../../buttons/ButtonRadioGroup';
import { ToolbarIcon } from '../../buttons/ToolbarIcon';
import { ToolPopoverButton } from '../../buttons/ToolPopoverButton';
import { svgIconDataUrl } from '../../icons/icon-set';
import { iconPackCatalogue } from '../packs/catalogue';
import { pictureAsset } from '../picture-asset';
import { IconPackSelection } from './IconPackPanel';
import { iconPickerMemory } from './packs';

const blankId = AssetRecordType.createId('asset-blank');

/** The packs, and then the symbols of the chosen one. */
export function LegendIconMenu(): ReactElement | null {
  const editor = useEditor();
  const [isReady, setIsReady] = useState(false);
  useEffect(() => {
    // The editor keeps the asset when the menu unmounts, so the fixed id tells whether it was made
    // before.
    if (!editor.getAsset(blankId)) {
      const blank = { name: 'blank', src: svgIconDataUrl(''), w: 1, h: 1 };
      editor.createAssets([pictureAsset(blankId, blank)]);
    }
    setIsReady(true);
  }, [editor]);

  const [iconPack, setIconPack] = useState(iconPickerMemory.iconPack);
  function choose(id: string): void {
    // This must come before the memory takes the new id. Another pack drops the remembered symbol,
    // the same pack keeps it.
    if (id !== iconPickerMemory.iconPack) iconPickerMemory.selectedIcon = undefined;
    iconPickerMemory.iconPack = id;
    setIconPack(id);
  }

  if (!isReady) return null;
  return (
    <>
      <IconPackSelection iconPack={iconPack} setIconPack={setIconPack} />
      {!iconPack && (
        <ButtonRadioGroup
          direction="vertical"
          value={iconPack}
          onValueChange={choose}
          items={iconPackCatalogue.map(({ id, title, icon }) => ({
            value: id,
            title,
            label: (
              <span className="iconbar-icon-label">
                <ToolbarIcon icon={icon} /> {title}
              </span>
            ),
          }))}
        />
      )}
    </>
  );
}

export const LegendToolPopover = (): ReactElement => (
  <ToolPopoverButton
    id="toolbar-legend-popover"
    name="Icons"
    side="top"
    tool="legend-tool"
    content={<LegendIconMenu />}
  />
);
