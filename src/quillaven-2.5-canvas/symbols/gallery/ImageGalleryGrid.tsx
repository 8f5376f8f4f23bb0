/*
 * Shows the picture library as a grid by category and makes the chosen picture the one that the
 * gallery tool places. The library is imported on first use and kept in a module-wide cache, so a
 * later grid starts with it at once. Search text and choice are the component's own state and
 * together filter what is shown; choosing a picture also builds an asset from its SVG and hands it
 * to placeWith.
 */
import { type ReactElement, useEffect, useState } from 'react';
import { AssetRecordType, useEditor } from 'tldraw';
import { svgIconDataUrl } from '../../icons/icon-set';
import { PictureCell } from '../picker/PictureCell';
import { SearchInput } from '../picker/SearchInput';
import { useKeptScroll } from '../picker/use-kept-scroll';
import { pictureAsset, placeWith } from '../picture-asset';
import type { ImageLibrary, ImageLibraryImage } from './image-library';

/** Kept until the app ends. */
const imageLibraryCache: { isLoaded: boolean; library: ImageLibrary } = {
  isLoaded: false,
  library: [],
};

/** The pictures of rooms and gardens. A tap on one makes every tap on the sheet place it. */
export function ImageGalleryGrid({ inSearch }: { inSearch: boolean }): ReactElement {
  const editor = useEditor();
  const library = useImageLibrary();
  const [selected, setSelected] = useState<ImageLibraryImage>();
  const { box, keepScroll } = useKeptScroll(selected?.id);
  const [search, setSearch] = useState('');

  // Only the search text and the names are put in lower case. Tags are compared as they are, so
  // they have to be lower case in the library to be found.
  const sought = search.toLowerCase();
  // A name may contain the text anywhere, but a tag has to equal it: BED becomes bed and hits
  // Double Bed, while the tag bedroom alone would not be a hit.
  const isShown = (image: ImageLibraryImage): boolean =>
    (!selected || image.id === selected.id) &&
    (image.name.toLowerCase().includes(sought) || image.tags.includes(sought));
  // Makes new category objects and lists, so the cached library stays whole. Categories without a
  // hit drop out, heading included.
  const categories = library
    .map(({ name, images }) => ({ name, images: images.filter(isShown) }))
    .filter(({ images }) => images.length > 0);

  function choose(image: ImageLibraryImage): void {
    // A second tap on the chosen picture gives it up and brings the others back.
    if (image.id === selected?.id) {
      setSelected(undefined);
      return;
    }
    // Has to come before the choice is set, because the grid then shrinks to one picture and the
    // old scroll position is lost.
    keepScroll();
    setSelected(image);
    const src = svgIconDataUrl(image.resource);
    // Derived from the picture, so choosing the same one again leads to the same asset id.
    const id = AssetRecordType.createId(`icon-${image.id}`);
    const asset = pictureAsset(id, { name: image.name, src, ...sizeOf(image.resource) });
    // The imageId ends up in the meta of the placed shape, which tells later which picture it
    // shows.
    placeWith(editor, 'image-gallery-tool', asset, { imageId: image.id, categoryId: 'test' });
  }

  return (
    <>
      {inSearch && <SearchInput value={search} onChange={setSearch} />}
      <div className="gallery-grid-container sketch-paper" ref={box}>
        {categories.map(({ name, images }) => (
          <section key={name}>
            <h3>{name}</h3>
            <div className="icon-grid-lg image-gallery-grid">
              {images.map((image) => (
                <PictureCell
                  key={image.id}
                  name={image.name}
                  picture={image.resource}
                  className={spansOf(image)}
                  size={{ width: image.width, height: image.height }}
                  isSelected={image.id === selected?.id}
                  onSelect={() => choose(image)}
                />
              ))}
            </div>
          </section>
        ))}
      </div>
      {selected && <div className="chosen-name">{selected.name}</div>}
    </>
  );
}

/**
 * A picture that spans one row and one column gets no class. With row 2 and col 3 the result is
 * tlui-icon-row-span-2 tlui-icon-col-span-3.
 */
const spansOf = ({ row = 1, col = 1 }: ImageLibraryImage): string =>
  `${row > 1 ? `tlui-icon-row-span-${row} ` : ''}${col > 1 ? `tlui-icon-col-span-${col}` : ''}`;

/** A picture has the size in sketch units on its root. */
function sizeOf(resource: string): { w: number; h: number } {
  // The resource is an SVG in base64. Its root needs width and height as bare numbers: 119 works,
  // but 119px would give NaN, and a missing attribute gives 0.
  const root = new DOMParser().parseFromString(atob(resource), 'image/svg+xml').documentElement;
  return { w: Number(root.getAttribute('width')), h: Number(root.getAttribute('height')) };
}

/** Empty while the pictures are on their way; showing the gallery again tries again. */
function useImageLibrary(): ImageLibrary {
  // Starts from the cache, so the grid is filled on its first render once the library has been
  // loaded.
  const [library, setLibrary] = useState(imageLibraryCache.library);
  useEffect(() => {
    if (imageLibraryCache.isLoaded) return;
    // A dynamic import, so the pictures load only when a gallery is shown. A failure is swallowed
    // and leaves isLoaded false, which lets the next mount try again.
    import('./image-library').then(
      (loaded) => {
        // The cache is written apart from the state, so the result is kept even if this grid has
        // gone by then.
        Object.assign(imageLibraryCache, { isLoaded: true, library: loaded.default });
        setLibrary(loaded.default);
      },
      () => undefined,
    );
  }, []);
  return library;
}
