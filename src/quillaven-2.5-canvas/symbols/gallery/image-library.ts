/** The pictures of rooms and gardens, as the gallery shows them. */
export interface ImageLibraryImage {
  /** SVG in base64, with its size in sketch units on its root. */
  resource: string;
  name: string;
  /** Saved drawings hold it: it stays, whatever the name. */
  id: string;
  tags: string[];
  /** How many cells of the gallery the picture spans. */
  row?: number;
  col?: number;
  /** The picture's size in its cell, such as "130px". */
  width?: string;
  height?: string;
}

export interface ImageLibraryCategory {
  name: string;
  images: ImageLibraryImage[];
}

export type ImageLibrary = ImageLibraryCategory[];

const pictures = import.meta.glob<string>('./pictures/*.svg', {
  eager: true,
  query: '?raw',
  import: 'default',
});

function category(
  name: string,
  images: Omit<ImageLibraryImage, 'resource'>[],
): ImageLibraryCategory {
  return {
    name,
    images: images.map((image) => ({
      resource: btoa(pictures[`./pictures/${image.name}.svg`] ?? ''),
      ...image,
    })),
  };
}

const library: ImageLibrary = [
  category('Trees - Paper', [
    { name: 'Tree 1', id: 'image-library-plants-tree-1', tags: ['plants', 'tree'] },
    { name: 'Tree 2', id: 'image-library-plants-tree-2', tags: ['plants', 'tree'] },
    {
      name: 'Bush Shrub 1',
      id: 'image-library-plants-bush-shrub-1',
      tags: ['plants', 'bush', 'shrub'],
    },
    {
      name: 'Bush Shrub 2',
      id: 'image-library-plants-bush-shrub-2',
      tags: ['plants', 'bush', 'shrub'],
    },
    {
      name: 'Bush Shrub 3',
      id: 'image-library-plants-bush-shrub-3',
      tags: ['plants', 'bush', 'shrub'],
    },
    {
      name: 'Bush Shrub Bunch',
      id: 'image-library-plants-bush-shrub-bunch',
      tags: ['plants', 'bush', 'shrub'],
    },
    {
      name: 'Palm Tree 1',
      id: 'image-library-plants-palm-tree-1',
      tags: ['plants', 'palm', 'tree'],
    },
    {
      name: 'Pine Tree 1',
      id: 'image-library-plants-pine-tree-1',
      tags: ['plants', 'pine', 'tree'],
    },
    {
      name: 'Pine Tree 2',
      id: 'image-library-plants-pine-tree-2',
      tags: ['plants', 'pine', 'tree'],
    },
    {
      name: 'Pine Tree 3',
      id: 'image-library-plants-pine-tree-3',
      tags: ['plants', 'pine', 'tree'],
    },
  ]),
  category('Kitchen', [
    {
      name: 'Banquette',
      id: 'image-library-kitchen-banquette',
      tags: ['kitchen', 'banquette'],
      row: 2,
    },
    {
      name: 'Dining Room Table - 2 Seats and Banquette',
      id: 'image-library-kitchen-dining-room-table-two-seats',
      tags: ['kitchen', 'dining room table', '2 seats'],
      row: 2,
    },
    {
      name: 'Dining Room Table - 4 Seats',
      id: 'image-library-kitchen-dining-room-table-four-seats',
      tags: ['kitchen', 'dining room table', '4 seats'],
      row: 2,
    },
    {
      name: 'Dining Room Table - 6 Seats - Rounded',
      id: 'image-library-kitchen-dining-room-table-rounded-six-seats',
      tags: ['kitchen', 'dining room table', '6 seats', 'rounded'],
      row: 2,
      col: 2,
    },
    {
      name: 'Dining Room Table - 6 Seats',
      id: 'image-library-kitchen-dining-room-table-six-seats',
      tags: ['kitchen', 'dining room table', '6 seats'],
      row: 2,
    },
    {
      name: 'Corner Banquette',
      id: 'image-library-kitchen-corner-banquette',
      tags: ['kitchen', 'corner banquette'],
      row: 2,
      col: 2,
    },
    {
      name: 'Dining Room Chair',
      id: 'image-library-kitchen-dining-room-chair',
      tags: ['kitchen', 'dining room chair'],
    },
    {
      name: 'Dishwasher Symbol',
      id: 'image-library-kitchen-dishwasher-symbol',
      tags: ['kitchen', 'dishwasher', 'symbol'],
    },
    {
      name: 'Dryer Symbol',
      id: 'image-library-kitchen-dryer-symbol',
      tags: ['kitchen', 'dryer', 'symbol'],
    },
    {
      name: 'Electric Cooktop 1',
      id: 'image-library-kitchen-electric-cooktop-1',
      tags: ['kitchen', 'electric cooktop', '1'],
    },
    {
      name: 'Electric Cooktop 2',
      id: 'image-library-kitchen-electric-cooktop-2',
      tags: ['kitchen', 'electric cooktop', '2'],
    },
    {
      name: 'Gas Cooktop 1',
      id: 'image-library-kitchen-gas-cooktop-1',
      tags: ['kitchen', 'gas cooktop', '1'],
    },
    {
      name: 'Refrigerator - Fridge - Double',
      id: 'image-library-kitchen-fridge-double',
      tags: ['kitchen', 'refrigerator', 'fridge', 'double'],
    },
    {
      name: 'Refrigerator - Fridge - Single',
      id: 'image-library-kitchen-fridge-single',
      tags: ['kitchen', 'refrigerator', 'fridge', 'single'],
    },
    {
      name: 'Refrigerator - Single - Vintage',
      id: 'image-library-kitchen-fridge-single-vintage',
      tags: ['kitchen', 'refrigerator', 'single', 'vintage'],
    },
    {
      name: 'Refrigerator Symbol',
      id: 'image-library-kitchen-fridge-symbol',
      tags: ['kitchen', 'refrigerator', 'symbol'],
    },
    {
      name: 'Washer Symbol',
      id: 'image-library-kitchen-washer-symbol',
      tags: ['kitchen', 'washer', 'symbol'],
    },
    {
      name: 'Water Heater Symbol',
      id: 'image-library-kitchen-water-heater-symbol',
      tags: ['kitchen', 'water heater', 'symbol'],
    },
  ]),
  category('Loungeroom', [
    {
      name: 'Coffee Table Large Square',
      id: 'image-library-loungeroom-coffee-table-large-square',
      tags: ['loungeroom', 'coffee table', 'large square'],
    },
    {
      name: 'Coffee Table Modern',
      id: 'image-library-loungeroom-coffee-table-modern',
      tags: ['loungeroom', 'coffee table', 'modern'],
    },
    {
      name: 'Coffe Table Round Small',
      id: 'image-library-loungeroom-coffee-table-round-small',
      tags: ['loungeroom', 'coffee table', 'round small'],
    },
    {
      name: 'Entertainment Unit with TV',
      id: 'image-library-loungeroom-entertainment-unit-with-tv',
      tags: ['loungeroom', 'entertainment unit', 'tv'],
      row: 3,
    },
    {
      name: 'Lounge - Armchair',
      id: 'image-library-loungeroom-lounge-armchair',
      tags: ['loungeroom', 'lounge', 'armchair'],
      row: 2,
    },
    {
      name: 'Lounge 3 Seat Left Ches Longe',
      id: 'image-library-loungeroom-lounge-3-seat-left-ches-longe',
      tags: ['loungeroom', 'lounge', '3 seat', 'left ches longe'],
      row: 2,
    },
    {
      name: 'Lounge 3 Seat Right Ches Longe',
      id: 'image-library-loungeroom-lounge-3-seat-right-ches-longe',
      tags: ['loungeroom', 'lounge', '3 seat', 'right ches longe'],
      row: 2,
    },
    {
      name: 'Lounge 3 Seat',
      id: 'image-library-loungeroom-lounge-3-seat',
      tags: ['loungeroom', 'lounge', '3 seat'],
      row: 3,
    },
    {
      name: 'Lounge 3 Seater Modern Chesterfield',
      id: 'image-library-loungeroom-lounge-3-seater-modern-chesterfield',
      tags: ['loungeroom', 'lounge', '3 seater', 'modern chesterfield'],
      row: 3,
    },
    {
      name: 'Lounge 3 Seater Modern with Throw',
      id: 'image-library-loungeroom-lounge-3-seater-modern-with-throw',
      tags: ['loungeroom', 'lounge', '3 seater', 'modern with throw'],
      row: 3,
    },
    {
      name: 'Lounge 3 Seater',
      id: 'image-library-loungeroom-lounge-3-seater',
      tags: ['loungeroom', 'lounge', '3 seater'],
      row: 3,
    },
    {
      name: 'Lounge Curved Modern',
      id: 'image-library-loungeroom-lounge-curved-modern',
      tags: ['loungeroom', 'lounge', 'curved', 'modern'],
      row: 3,
    },
    {
      name: 'Lounge Large Small 2 Seater',
      id: 'image-library-loungeroom-lounge-large-small-2-seater',
      tags: ['loungeroom', 'lounge', 'large small', '2 seater'],
    },
    {
      name: 'Rug Large Square',
      id: 'image-library-loungeroom-rug-large-square',
      tags: ['loungeroom', 'rug', 'large square'],
    },
    {
      name: 'Tub Cahir',
      id: 'image-library-loungeroom-tub-chair',
      tags: ['loungeroom', 'tub chair'],
    },
    {
      name: 'Tub Chair 2',
      id: 'image-library-loungeroom-tub-chair-2',
      tags: ['loungeroom', 'tub chair'],
    },
    {
      name: 'TV Large',
      id: 'image-library-loungeroom-tv-large',
      tags: ['loungeroom', 'tv', 'large'],
      row: 2,
    },
    {
      name: 'TV Medium',
      id: 'image-library-loungeroom-tv-medium',
      tags: ['loungeroom', 'tv', 'medium'],
      row: 2,
    },
    {
      name: 'TV Small',
      id: 'image-library-loungeroom-tv-small',
      tags: ['loungeroom', 'tv', 'small'],
      row: 2,
    },
  ]),
  category('Bedroom', [
    {
      name: 'Double Bed',
      id: 'image-library-bedroom-double-bed',
      tags: ['bedroom', 'double bed'],
      row: 2,
      col: 2,
    },
    {
      name: 'Single Bed',
      id: 'image-library-bedroom-king-single-bed',
      tags: ['bedroom', 'bed', 'single bed'],
      row: 2,
      col: 2,
    },
    {
      name: 'King Size Bed',
      id: 'image-library-bedroom-king-size-bed',
      tags: ['bedroom', 'king size bed'],
      row: 2,
      col: 2,
    },
    {
      name: 'Side Table - Rectangle',
      id: 'image-library-bedroom-side-table-rectangle',
      tags: ['bedroom', 'side table', 'rectangle'],
      row: 2,
    },
    {
      name: 'Side Table - Square-1',
      id: 'image-library-bedroom-side-table-square-1',
      tags: ['bedroom', 'side table', 'square-1'],
      row: 2,
    },
    {
      name: 'Side Table - Square',
      id: 'image-library-bedroom-side-table-square',
      tags: ['bedroom', 'side table', 'square'],
      row: 2,
    },
    {
      name: 'Study Nook Desk and Chair',
      id: 'image-library-bedroom-study-nook-desk-and-chair',
      tags: ['bedroom', 'study nook', 'desk', 'chair'],
      row: 2,
    },
  ]),
  category('Bathroom', [
    {
      name: 'Bath - Spa 1',
      id: 'image-library-bathroom-bath-spa-1',
      tags: ['bathroom', 'bath', 'spa'],
      row: 2,
      col: 2,
    },
    {
      name: 'Bath - Spa 2',
      id: 'image-library-bathroom-bath-spa-2',
      tags: ['bathroom', 'bath', 'spa'],
      row: 2,
      col: 2,
    },
    {
      name: 'Bath 1',
      id: 'image-library-bathroom-bath-1',
      tags: ['bathroom', 'bath'],
      row: 2,
      col: 2,
    },
    {
      name: 'Bath 2',
      id: 'image-library-bathroom-bath-2',
      tags: ['bathroom', 'bath'],
      row: 2,
      col: 2,
    },
    {
      name: 'Bath 3',
      id: 'image-library-bathroom-bath-3',
      tags: ['bathroom', 'bath'],
      row: 2,
      col: 2,
    },
    {
      name: 'Bath 4-1',
      id: 'image-library-bathroom-bath-4-1',
      tags: ['bathroom', 'bath'],
      row: 2,
      col: 2,
    },
    {
      name: 'Bath 4',
      id: 'image-library-bathroom-bath-4',
      tags: ['bathroom', 'bath'],
      row: 2,
      col: 2,
    },
    {
      name: 'Bathroom Sink 1',
      id: 'image-library-bathroom-bathroom-sink-1',
      tags: ['bathroom', 'sink'],
    },
    {
      name: 'Bathroom Sink 2',
      id: 'image-library-bathroom-bathroom-sink-2',
      tags: ['bathroom', 'sink'],
    },
    {
      name: 'Bathroom Sink 3',
      id: 'image-library-bathroom-bathroom-sink-3',
      tags: ['bathroom', 'sink'],
    },
    {
      name: 'Bathroom Sink 4',
      id: 'image-library-bathroom-bathroom-sink-4',
      tags: ['bathroom', 'sink'],
    },
    {
      name: 'Bathroom Sink 5',
      id: 'image-library-bathroom-bathroom-sink-5',
      tags: ['bathroom', 'sink'],
    },
    {
      name: 'Bathroom Sink 6',
      id: 'image-library-bathroom-bathroom-sink-6',
      tags: ['bathroom', 'sink'],
    },
    {
      name: 'Bathroom Sink 7',
      id: 'image-library-bathroom-bathroom-sink-7',
      tags: ['bathroom', 'sink'],
    },
    {
      name: 'Bathroom Vanity 1',
      id: 'image-library-bathroom-bathroom-vanity-1',
      tags: ['bathroom', 'vanity'],
      row: 2,
    },
    {
      name: 'Bathroom Vanity 2',
      id: 'image-library-bathroom-bathroom-vanity-2',
      tags: ['bathroom', 'vanity'],
    },
    { name: 'Toilet 1', id: 'image-library-bathroom-toilet-1', tags: ['bathroom', 'toilet'] },
    { name: 'Toilet 2', id: 'image-library-bathroom-toilet-2', tags: ['bathroom', 'toilet'] },
    { name: 'Toilet 3', id: 'image-library-bathroom-toilet-3', tags: ['bathroom', 'toilet'] },
    {
      name: 'Shower Curved Corner',
      id: 'image-library-bathroom-shower-curved-corner-1',
      tags: ['bathroom', 'shower'],
    },
    {
      name: 'Shower Square 1',
      id: 'image-library-bathroom-shower-square-1',
      tags: ['bathroom', 'shower'],
    },
    {
      name: 'Shower Square 2',
      id: 'image-library-bathroom-shower-square-2',
      tags: ['bathroom', 'shower'],
    },
  ]),
  category('Plants', [
    {
      name: 'Indoor Plant - Round 1',
      id: 'image-library-plants-indoor-plant-round-1',
      tags: ['plants', 'indoor plant', 'round'],
    },
    {
      name: 'Indoor Plant - Round 2',
      id: 'image-library-plants-indoor-plant-round-2',
      tags: ['plants', 'indoor plant', 'round'],
    },
    {
      name: 'Indoor Plant - Round 3',
      id: 'image-library-plants-indoor-plant-round-3',
      tags: ['plants', 'indoor plant', 'round'],
    },
    {
      name: 'Indoor Plant - Square 1',
      id: 'image-library-plants-indoor-plant-square-1',
      tags: ['plants', 'indoor plant', 'square'],
    },
    {
      name: 'Indoor Plant - Square 2',
      id: 'image-library-plants-indoor-plant-square-2',
      tags: ['plants', 'indoor plant', 'square'],
    },
    {
      name: 'Indoor Plant - Square 3',
      id: 'image-library-plants-indoor-plant-square-3',
      tags: ['plants', 'indoor plant', 'square'],
    },
  ]),
  category('External', [
    {
      name: 'Fire Pit  - Round 1',
      id: 'image-library-external-fire-pit-round-1',
      tags: ['external', 'fire pit', 'round'],
    },
    {
      name: 'Fire Pit - Long 1',
      id: 'image-library-external-fire-pit-long-1',
      tags: ['external', 'fire pit', 'long'],
    },
    {
      name: 'Fire Pit - Round 2',
      id: 'image-library-external-fire-pit-round-2',
      tags: ['external', 'fire pit', 'round'],
    },
    {
      name: 'Fire Pit - Round 3',
      id: 'image-library-external-fire-pit-round-3',
      tags: ['external', 'fire pit', 'round'],
    },
    {
      name: 'Fire Pit - Square 1',
      id: 'image-library-external-fire-pit-square-1',
      tags: ['external', 'fire pit', 'square'],
    },
    {
      name: 'Colorbond Fence Panel 2',
      id: 'image-library-external-colorbond-fence-panel-2',
      tags: ['external', 'colorbond fence panel'],
    },
    {
      name: 'Colorbond Fence Panel',
      id: 'image-library-external-colorbond-fence-panel',
      tags: ['external', 'colorbond fence panel'],
    },
    {
      name: 'Paling Fence Panel - Timber',
      id: 'image-library-external-paling-fence-panel-timber',
      tags: ['external', 'paling fence panel', 'timber'],
    },
    {
      name: 'Paving 1 Seamless - Grey',
      id: 'image-library-external-paving-1-seamless-grey',
      tags: ['external', 'paving', 'seamless', 'grey'],
    },
    {
      name: 'Paving 2 Seamless - 3D Grey',
      id: 'image-library-external-paving-2-seamless-3d-grey',
      tags: ['external', 'paving', 'seamless', '3d', 'grey'],
    },
    {
      name: 'Paving 2 Seamless - Tan',
      id: 'image-library-external-paving-2-seamless-tan',
      tags: ['external', 'paving', 'seamless', 'tan'],
    },
    {
      name: 'Paving 4 Seamless - Square Tiles',
      id: 'image-library-external-paving-4-seamless-square-tiles',
      tags: ['external', 'paving', 'seamless', 'square', 'tiles'],
    },
  ]),
];

export default library;
