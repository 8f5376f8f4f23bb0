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

const ACROSS = 3;

/** Lays tiles out in rows of three. */
export const tileGrid = (tiles: readonly Tile[]): TileGrid => ({
  width: 'col-33',
  row: tiles
    .filter((_, position) => position % ACROSS === 0)
    .map((_, row) => ({ list: tiles.slice(row * ACROSS, (row + 1) * ACROSS) })),
});
