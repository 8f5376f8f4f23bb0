/*
 * Shows the symbols of one pack as a grid that can be searched, or just the chosen symbol. A tap
 * goes through choose() to the shared context; the new value comes back as selected, and an effect
 * then makes the picture's asset and puts the legend tool in hand. The pack itself is read from a
 * cache outside React, and the counts on the cells come from the legend data of the current page.
 */
import { type ReactElement, useContext, useEffect, useState } from 'react';
import { AssetRecordType, useEditor, useIsToolSelected, useTools, useValue } from 'tldraw';
import { svgIconDataUrl } from '../../icons/icon-set';
import { type LegendPage, legendAtom } from '../../state';
import type { IconMap } from '../packs/icon-pack';
import { PictureCell } from '../picker/PictureCell';
import { SearchInput } from '../picker/SearchInput';
import { useKeptScroll } from '../picker/use-kept-scroll';
import { pictureAsset, placeWith } from '../picture-asset';
import { iconPackCache, loadIconPack } from './packs';
import { SelectedIconContext } from './selected-icon';

interface Props {
  inSearch: boolean;
  iconPack?: string;
}

/**
 * One shared object, as a new {} at each render would change icons and run the effect below again
 * every time.
 */
const nothing: IconMap = {};

/** The symbols of a pack. A tap on one makes every tap on the sheet place it. */
export function IconPackGrid({ inSearch, iconPack = 'pest' }: Props): ReactElement {
  const editor = useEditor();
  const icons = useIconPack(iconPack);
  const placed = usePlacedIcons();
  const isPlacing = useIsToolSelected(useTools()['legend-tool']);
  const { selectedIcon, updateIcon } = useContext(SelectedIconContext);
  // Before the pack has loaded there is no picture to place.
  const selected = selectedIcon && icons[selectedIcon] ? selectedIcon : undefined;
  const { box, keepScroll } = useKeptScroll(selected);
  const [search, setSearch] = useState('');

  // The typed text counts only while the search field is open.
  const sought = inSearch ? search.toLowerCase() : '';
  const shown = selected
    ? [selected]
    : Object.keys(icons).filter((name) => name.toLowerCase().includes(sought));

  // Also when people come back to the symbol that they had in hand before.
  useEffect(() => {
    if (!selected) return;
    const src = svgIconDataUrl(icons[selected] ?? '');
    const meta = { iconIndex: selected, iconFile: selected };
    const id = AssetRecordType.createId(`icon-${selected}`);
    const asset = pictureAsset(id, { name: selected, src, w: 32, h: 32, meta });
    placeWith(editor, 'legend-tool', asset, { iconId: selected });
  }, [editor, icons, selected]);

  function choose(name: string): void {
    // keepScroll() comes before the choice, which shrinks the grid to one cell. A second tap on
    // the chosen symbol gives it up.
    if (name !== selected) keepScroll();
    updateIcon(name === selected ? undefined : name);
  }

  return (
    <>
      {inSearch && <SearchInput value={search} onChange={setSearch} />}
      <div className="icon-grid-container sketch-paper" ref={box}>
        <div className="icon-grid">
          {shown.map((name) => (
            <PictureCell
              key={name}
              name={name}
              picture={icons[name] ?? ''}
              count={placed[name]?.count}
              isSelected={isPlacing && name === selected}
              onSelect={() => choose(name)}
            />
          ))}
        </div>
      </div>
      {selected && <div className="chosen-name">{selected.replace('.svg', '')}</div>}
    </>
  );
}

/** Nothing while the pack is on its way, or when it can't be had; showing it again tries again. */
function useIconPack(id: string): IconMap {
  // Setting this state just draws the component again; the icons are read from the cache, where
  // loadIconPack() puts them before its promise resolves. Reading by id also keeps a slow pack
  // from showing up under another one.
  const [, setLoaded] = useState<IconMap>();
  useEffect(() => {
    if (!iconPackCache.has(id)) loadIconPack(id).then(setLoaded, () => undefined);
  }, [id]);
  return iconPackCache.get(id) ?? nothing;
}

function usePlacedIcons(): LegendPage['icons'] {
  const editor = useEditor();
  return useValue(
    'icons on the page',
    () => legendAtom.get().page[editor.getCurrentPageId()]?.icons ?? {},
    [editor],
  );
}
