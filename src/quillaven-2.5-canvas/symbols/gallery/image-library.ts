/** The pictures of rooms and gardens, as the gallery shows them. */
export interface ImageLibraryImage {
  /** SVG in base64, with its size in sketch units on its root. */
  resource: string;
  /**
   * Doubles as the file name in ./pictures, so a change of spelling, case or spacing here needs
   * the file renamed to match.
   */
  name: string;
  /** Saved drawings hold it: it stays, whatever the name. */
  id: string;
  /**
   * The category's slug comes first, then the tags of the row.
   */
  tags: string[];
  /** How many cells of the gallery the picture spans. */
  row?: number;
  /**
   * Left out when it is 1, like row, so that a reader must take a missing value as one cell.
   */
  col?: number;
  /** The picture's size in its cell, such as "130px". */
  width?: string;
  height?: string;
}

export interface ImageLibraryCategory {
  /**
   * Free to change: ids and tags are built from the slug, which isn't kept here.
   */
  name: string;
  images: ImageLibraryImage[];
}

export type ImageLibrary = ImageLibraryCategory[];

/**
 * The SVG sources by path, such as './pictures/Bath 1.svg'. Vite puts them in the bundle because
 * of eager, so the strings are there when the library below is built; without it the values would
 * be functions that return promises. The raw query gives the text of a file instead of its URL,
 * and the default import gives the string itself instead of a module around it. The keys are
 * relative to this folder, and category() must build just the same form.
 */
const pictures = import.meta.glob<string>('./pictures/*.svg', {
  eager: true,
  query: '?raw',
  import: 'default',
});

/** Name, end of the id, tags, and the rows and columns that the picture spans. */
type Row = [name: string, id: string, tags: string, row?: number, col?: number];

/**
 * Turns the short rows into full entries. For the slug 'bedroom', the row ['Single Bed',
 * 'king-single-bed', 'bed, single bed', 2, 2] reads './pictures/Single Bed.svg' and gets the id
 * 'image-library-bedroom-king-single-bed', the tags 'bedroom', 'bed' and 'single bed', and a span
 * of 2 by 2. The end of the id is written by hand and not derived from the name, which lets a
 * picture be renamed without a new id. Tags are split at a comma followed by a blank; 'bed,single
 * bed' would stay one tag.
 */
function category(name: string, slug: string, rows: Row[]): ImageLibraryCategory {
  // The inner name hides the category's name until the callback ends. Spans start at 1, and
  // spreading false adds no key: 'TV Large' with a lone 2 gets row 2 and no col. A name without a
  // file gives an empty resource and no error. btoa() throws on characters above U+00FF, and as
  // this runs while the module loads, one such character in a used SVG would stop the whole
  // import; it needs to be written as a numeric entity in the file.
  const images = rows.map(([name, id, tags, row = 1, col = 1]) => ({
    resource: btoa(pictures[`./pictures/${name}.svg`] ?? ''),
    name,
    id: `image-library-${slug}-${id}`,
    tags: [slug, ...tags.split(', ')],
    ...(row > 1 && { row }),
    ...(col > 1 && { col }),
  }));
  return { name, images };
}

/**
 * Built once, when the module loads, and after pictures, which category() reads. 'Trees - Paper'
 * and 'Plants' share the slug 'plants', so the ends of their ids must differ across both: a second
 * 'tree-1' in either would give 'image-library-plants-tree-1' twice. To span columns but one row,
 * an entry needs an explicit 1 before the column count.
 */
const library: ImageLibrary = [
  category('Trees - Paper', 'plants', [
    ['Tree 1', 'tree-1', 'tree'],
    ['Tree 2', 'tree-2', 'tree'],
    ['Bush Shrub 1', 'bush-shrub-1', 'bush, shrub'],
    ['Bush Shrub 2', 'bush-shrub-2', 'bush, shrub'],
    ['Bush Shrub 3', 'bush-shrub-3', 'bush, shrub'],
    ['Bush Shrub Bunch', 'bush-shrub-bunch', 'bush, shrub'],
    ['Palm Tree 1', 'palm-tree-1', 'palm, tree'],
    ['Pine Tree 1', 'pine-tree-1', 'pine, tree'],
    ['Pine Tree 2', 'pine-tree-2', 'pine, tree'],
    ['Pine Tree 3', 'pine-tree-3', 'pine, tree'],
  ]),
  category('Kitchen', 'kitchen', [
    ['Banquette', 'banquette', 'banquette', 2],
    [
      'Dining Room Table - 2 Seats and Banquette',
      'dining-room-table-two-seats',
      'dining room table, 2 seats',
      2,
    ],
    [
      'Dining Room Table - 4 Seats',
      'dining-room-table-four-seats',
      'dining room table, 4 seats',
      2,
    ],
    [
      'Dining Room Table - 6 Seats - Rounded',
      'dining-room-table-rounded-six-seats',
      'dining room table, 6 seats, rounded',
      2,
      2,
    ],
    ['Dining Room Table - 6 Seats', 'dining-room-table-six-seats', 'dining room table, 6 seats', 2],
    ['Corner Banquette', 'corner-banquette', 'corner banquette', 2, 2],
    ['Dining Room Chair', 'dining-room-chair', 'dining room chair'],
    ['Dishwasher Symbol', 'dishwasher-symbol', 'dishwasher, symbol'],
    ['Dryer Symbol', 'dryer-symbol', 'dryer, symbol'],
    ['Electric Cooktop 1', 'electric-cooktop-1', 'electric cooktop, 1'],
    ['Electric Cooktop 2', 'electric-cooktop-2', 'electric cooktop, 2'],
    ['Gas Cooktop 1', 'gas-cooktop-1', 'gas cooktop, 1'],
    ['Refrigerator - Fridge - Double', 'fridge-double', 'refrigerator, fridge, double'],
    ['Refrigerator - Fridge - Single', 'fridge-single', 'refrigerator, fridge, single'],
    ['Refrigerator - Single - Vintage', 'fridge-single-vintage', 'refrigerator, single, vintage'],
    ['Refrigerator Symbol', 'fridge-symbol', 'refrigerator, symbol'],
    ['Washer Symbol', 'washer-symbol', 'washer, symbol'],
    ['Water Heater Symbol', 'water-heater-symbol', 'water heater, symbol'],
  ]),
  category('Loungeroom', 'loungeroom', [
    ['Coffee Table Large Square', 'coffee-table-large-square', 'coffee table, large square'],
    ['Coffee Table Modern', 'coffee-table-modern', 'coffee table, modern'],
    ['Coffe Table Round Small', 'coffee-table-round-small', 'coffee table, round small'],
    ['Entertainment Unit with TV', 'entertainment-unit-with-tv', 'entertainment unit, tv', 3],
    ['Lounge - Armchair', 'lounge-armchair', 'lounge, armchair', 2],
    [
      'Lounge 3 Seat Left Ches Longe',
      'lounge-3-seat-left-ches-longe',
      'lounge, 3 seat, left ches longe',
      2,
    ],
    [
      'Lounge 3 Seat Right Ches Longe',
      'lounge-3-seat-right-ches-longe',
      'lounge, 3 seat, right ches longe',
      2,
    ],
    ['Lounge 3 Seat', 'lounge-3-seat', 'lounge, 3 seat', 3],
    [
      'Lounge 3 Seater Modern Chesterfield',
      'lounge-3-seater-modern-chesterfield',
      'lounge, 3 seater, modern chesterfield',
      3,
    ],
    [
      'Lounge 3 Seater Modern with Throw',
      'lounge-3-seater-modern-with-throw',
      'lounge, 3 seater, modern with throw',
      3,
    ],
    ['Lounge 3 Seater', 'lounge-3-seater', 'lounge, 3 seater', 3],
    ['Lounge Curved Modern', 'lounge-curved-modern', 'lounge, curved, modern', 3],
    ['Lounge Large Small 2 Seater', 'lounge-large-small-2-seater', 'lounge, large small, 2 seater'],
    ['Rug Large Square', 'rug-large-square', 'rug, large square'],
    ['Tub Cahir', 'tub-chair', 'tub chair'],
    ['Tub Chair 2', 'tub-chair-2', 'tub chair'],
    ['TV Large', 'tv-large', 'tv, large', 2],
    ['TV Medium', 'tv-medium', 'tv, medium', 2],
    ['TV Small', 'tv-small', 'tv, small', 2],
  ]),
  category('Bedroom', 'bedroom', [
    ['Double Bed', 'double-bed', 'double bed', 2, 2],
    ['Single Bed', 'king-single-bed', 'bed, single bed', 2, 2],
    ['King Size Bed', 'king-size-bed', 'king size bed', 2, 2],
    ['Side Table - Rectangle', 'side-table-rectangle', 'side table, rectangle', 2],
    ['Side Table - Square-1', 'side-table-square-1', 'side table, square-1', 2],
    ['Side Table - Square', 'side-table-square', 'side table, square', 2],
    ['Study Nook Desk and Chair', 'study-nook-desk-and-chair', 'study nook, desk, chair', 2],
  ]),
  category('Bathroom', 'bathroom', [
    ['Bath - Spa 1', 'bath-spa-1', 'bath, spa', 2, 2],
    ['Bath - Spa 2', 'bath-spa-2', 'bath, spa', 2, 2],
    ['Bath 1', 'bath-1', 'bath', 2, 2],
    ['Bath 2', 'bath-2', 'bath', 2, 2],
    ['Bath 3', 'bath-3', 'bath', 2, 2],
    ['Bath 4-1', 'bath-4-1', 'bath', 2, 2],
    ['Bath 4', 'bath-4', 'bath', 2, 2],
    ['Bathroom Sink 1', 'bathroom-sink-1', 'sink'],
    ['Bathroom Sink 2', 'bathroom-sink-2', 'sink'],
    ['Bathroom Sink 3', 'bathroom-sink-3', 'sink'],
    ['Bathroom Sink 4', 'bathroom-sink-4', 'sink'],
    ['Bathroom Sink 5', 'bathroom-sink-5', 'sink'],
    ['Bathroom Sink 6', 'bathroom-sink-6', 'sink'],
    ['Bathroom Sink 7', 'bathroom-sink-7', 'sink'],
    ['Bathroom Vanity 1', 'bathroom-vanity-1', 'vanity', 2],
    ['Bathroom Vanity 2', 'bathroom-vanity-2', 'vanity'],
    ['Toilet 1', 'toilet-1', 'toilet'],
    ['Toilet 2', 'toilet-2', 'toilet'],
    ['Toilet 3', 'toilet-3', 'toilet'],
    ['Shower Curved Corner', 'shower-curved-corner-1', 'shower'],
    ['Shower Square 1', 'shower-square-1', 'shower'],
    ['Shower Square 2', 'shower-square-2', 'shower'],
  ]),
  category('Plants', 'plants', [
    ['Indoor Plant - Round 1', 'indoor-plant-round-1', 'indoor plant, round'],
    ['Indoor Plant - Round 2', 'indoor-plant-round-2', 'indoor plant, round'],
    ['Indoor Plant - Round 3', 'indoor-plant-round-3', 'indoor plant, round'],
    ['Indoor Plant - Square 1', 'indoor-plant-square-1', 'indoor plant, square'],
    ['Indoor Plant - Square 2', 'indoor-plant-square-2', 'indoor plant, square'],
    ['Indoor Plant - Square 3', 'indoor-plant-square-3', 'indoor plant, square'],
  ]),
  category('External', 'external', [
    ['Fire Pit  - Round 1', 'fire-pit-round-1', 'fire pit, round'],
    ['Fire Pit - Long 1', 'fire-pit-long-1', 'fire pit, long'],
    ['Fire Pit - Round 2', 'fire-pit-round-2', 'fire pit, round'],
    ['Fire Pit - Round 3', 'fire-pit-round-3', 'fire pit, round'],
    ['Fire Pit - Square 1', 'fire-pit-square-1', 'fire pit, square'],
    ['Colorbond Fence Panel 2', 'colorbond-fence-panel-2', 'colorbond fence panel'],
    ['Colorbond Fence Panel', 'colorbond-fence-panel', 'colorbond fence panel'],
    ['Paling Fence Panel - Timber', 'paling-fence-panel-timber', 'paling fence panel, timber'],
    ['Paving 1 Seamless - Grey', 'paving-1-seamless-grey', 'paving, seamless, grey'],
    ['Paving 2 Seamless - 3D Grey', 'paving-2-seamless-3d-grey', 'paving, seamless, 3d, grey'],
    ['Paving 2 Seamless - Tan', 'paving-2-seamless-tan', 'paving, seamless, tan'],
    [
      'Paving 4 Seamless - Square Tiles',
      'paving-4-seamless-square-tiles',
      'paving, seamless, square, tiles',
    ],
  ]),
];

/**
 * Importers share this one array, so a change to an entry would show up for the others too.
 */
export default library;
