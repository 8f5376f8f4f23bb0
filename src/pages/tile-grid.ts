/** A tile of an older menu page, as the template `tIconList` takes it. */
export interface Tile {
  title: string;
  /** "#" for a tile whose tap is bound by its class. */
  link: string;
  /** Class names, the picture's own among them: "dash-icon icon-quotes". */
  icon: string;
  class: string;
  data?: Record<string, string | number>;
  disabled?: boolean;
}

interface TileGrid {
  width: string;
  row: { list: Tile[] }[];
}

const widths = { 2: 'col-50', 3: 'col-33' };

/** Lays tiles out in rows, three to a row unless the caller says otherwise. */
export const tileGrid = (tiles: readonly Tile[], across: 2 | 3 = 3): TileGrid => ({
  width: widths[across],
  row: tiles
    .filter((_, position) => position % across === 0)
    .map((_, row) => ({ list: tiles.slice(row * across, (row + 1) * across) })),
});
