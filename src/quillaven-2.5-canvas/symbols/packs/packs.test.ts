/*
 * Holds the packs to the symbol names that stored drawings depend on: none may go missing, and
 * their order stays fixed. The lists of names below are compared with the keys of the loaded
 * packs, whose order is the order of display. Further tests load the packs through the catalogue
 * to look at the pictures themselves, and build a small pack by hand to see what a failed download
 * does.
 */
import { expect, test } from 'vitest';
import { loadIconPack } from '../icon-library/packs';
import { iconPackCatalogue } from './catalogue';
import { fetchIcons as fetchGeneral } from './general/general';
import { iconPack } from './icon-pack';
import { fetchIcons as fetchPest } from './pest/pest';

/**
 * Line breaks become spaces before the split, so a name may run over two lines: "Drill" at the end
 * of one and "Hole" at the start of the next give "Drill Hole". The separator needs a space on
 * both sides.
 */
const names = (list: string): string[] => list.trim().replaceAll('\n', ' ').split(' | ');

// Stored drawings and their legends know symbols by these names, slips of the pen included.
const pest = names(`
Termite Activity - Live 2 | Termite Activity - Live-1 | Termite Activity - Live | Termite Damage |
Termite Dusting-1 | Termite Dusting | Termite Foam | Termite Nest-1 | Termite Nest | Termite
Treatment | Termite-Workings-1 | Termite Workings 2 | Termite Workings | Above Ground Station |
Air Condiitoner | Ant Capping | AntCapping Protection | Arrows 2 way | Breakout X - Circle | Cap 1
| Cap 2 | Cap 3 | Car | Chemical Drill & Inject-1 | Chemical Drill & Inject | Chemical Treated
Zone | Chemical Trenching | Circle - Line | Circle Line and Filled | Cold Joint | Cold Joints Thin
| Cold Joints | Cold Point Protection | Collar Protection | Collar | Concrete Cut & Treated Areas
| Conduits Thin | Conduits | Damage - Black | Damage - Red | Decking | Door Seal Treatment-1 |
Door Seal Treatment | Door Sill Treatment | Double Circle | Down Arrow 1 Closed | Down Arrow 1
Open | Down Arrow Open 1 | Down Arrow Open 2 | Down Arrow | East | Evidence of Previous
Treatment-1 | Evidence of Previous Treatment | EXT Icon | Fan Vent _ | North Direction | North |
Novithor | Patio Tile Extension | Penetrations Thin | Penetrations | Perimeter Protection 1 Black
| Perimeter Protection 2 Black | Perimeter Thin | Perimeter | Perimiter Stage 1 | Perimiter Stage
2 | Permimeter Protection - Stage 2 | Permimeter Protection | Pier Protection | Pier | Piers Thin
| Piers | Pole Plate Thin | Pole Plate-1 | Pole Plate | Pole Whaling Plate Protection | Possible
Damage | Termguard Termination Point | Tild ~ | Tile Band Thin | Tile Band | Treated Termite Nest
- Simple | Treated Termite Nest-1 | Treated Termite Nest | Tree | Trimming Simple | Trimming | TV
Text | Under Slab Protection | Under Slab | Up Arrow 1 Closed | Up Arrow 1 Open | Up Arrow Closed
| Up Arrow Open | Vector Joint Thin | Vector Joint | Vertical joint Protection | Wall Protection
Thin | Wall Protection | Wall Sheeting Protection | Wall Sheeting | Water Tank Blue
`);
/**
 * In the pest pack these stand among the shared pictures, sorted together with them by file name,
 * so the test below checks that they are there but not where. "Termite Nest" is in the list above
 * as well.
 */
const pestLater = names(`
Bush - Shrub - Color | Bush - Shrub | Bush - Shrubs - Color | Bush - Shrubs | Chainsaw | Cockroach
Activity Found | Cockroach Damage Found - Color | Cockroach Damage Found | Cockroach Nest Treated
| Cockroach Nest | Cockroach-1 | Cockroach | Fly Activity Found | Fly Damage Found | Fly Nest
Treated | Fly Nest | Fly-1 | Fly | Reticulation Fill Point-1 | Reticulation Fill Point |
Reticulation Point | Rodent - Mouse | Rodent - Rat | Rodent Activity - Color | Rodent Activity |
Rodent Damage Found | Rodent Nest Treated - Color | Rodent Nest Treated | Rodent Nest | Rodent |
Termite Barrier - Colour | Termite Barrier | Termite Damage Found - Color | Termite Damage Found |
Termite Nest - Color | Termite Nest Treated - Color | Termite Nest Treated | Termite Nest
`);
/**
 * The order is that of the file names with their ending, which puts "Tree-1" before "Tree" and
 * "Tree-10" before "Tree-2". A new shared picture needs its name here at the place where that
 * sorting puts it, or the check of the general pack fails.
 */
const shared = names(`
Brick Wall - Pavers | Bulb Duster | Collar Barrier - Carrier | Collar Barrier | Compass 2 |
Compass | Concrete | Condusive Conditions | Cross | Do Not Enter-1 | Do Not Enter | Drain | Drill
Hole | Expansion Joint | Fence Joint | Flagstone Pavers | Foaming-1 | Foaming | Gas Mains - Yellow
1 | Gas Mains - Yellow 2 | Gas Mains | Hedge Shear | Height Restricted - Color | Height Restricted
| High Moisture Reading - Color | High Moisture Reading | Hot Water Service | Invasive
Inspection-1 | Invasive Inspection | Lawn Mower | Leaking Tap | Moisture Detected | Outbuilding -
Barn | Outbuilding - Garage - Shed | Outbuilding - Garage | Outbuilding - Garden Shed |
Outbuilding - Gazebo | Outbuildings - Aerial | Pavers | Phone Line | Pier Barrier | Pool - Kidney
| Pool - Rectangle | Rocks | Rod-1 | Rod | Saw - Concrete | Saw - Wood | Sewer Mains - Color |
Sewer Mains | Slab Join | Soil | Spray | Strapping | Structural Damage - Brick Wall | Structural
Damage | Stump - Aerial-1 | Stump - Aerial-2 | Stump - Aerial | Tap | Timber | Tree - Color-1 |
Tree - Color-2 | Tree - Color-3 | Tree - Color-4 | Tree - Color-5 | Tree - Color-6 | Tree - Color
| Tree - Fall Autumn Color | Tree-1 | Tree-10 | Tree-11 | Tree-2 | Tree-3 | Tree-4 | Tree-5 |
Tree-6 | Tree-7 | Tree-8 | Tree-9 | Tree | Trees - Color | Trees | Utility Box-1 | Utility Box |
Wall Sheeting Barrier | Warning - Blue | Warning - Yellow-1 | Warning - Yellow | Warning-1 |
Warning | Water Leak - Color | Water Leak | Water Mains - Color | Water Mains | Wind Direction
East | Wind Direction North | Wind Direction South | Wind Direction West | Wood Pile-1 | Wood Pile
| Wood Trash Pile | Woodchip Garden - Aerial - Color | Woodchip Garden - Aerial | Woodchip Garden
- Color | Woodchip Garden-1 | Woodchip Garden
`);

test('the packs have every name that drawings use, in their order', async () => {
  const icons = Object.keys(await fetchPest());
  const known = new Set([...pest, ...pestLater, ...shared]);
  // A name in two lists counts once, as "Tree" does in pest and shared. The number guards the
  // lists themselves against a name lost or split by a slip in editing.
  expect(known.size).toBe(246);
  // Filtering the pack, not the list, makes this a check of order as well as of presence.
  expect(icons.filter((name) => pest.includes(name))).toEqual(pest);
  // Finds known names that the pack lacks. A name that the pack has beyond the lists doesn't fail
  // here.
  expect([...known].filter((name) => !icons.includes(name))).toEqual([]);
  // The slice starts at the first shared name. "Tree" is left out of the expected names because
  // the pest pack has it among its own pictures, so it stands earlier and isn't listed a second
  // time.
  expect(
    icons.slice(icons.indexOf('Brick Wall - Pavers')).filter((name) => shared.includes(name)),
  ).toEqual(shared.filter((name) => name !== 'Tree'));

  const general = Object.keys(await fetchGeneral());
  // 26 letters, Dot and One make 28 names.
  expect(general.slice(0, 28).join('')).toBe('ABCDEFGHIJKLMNOPQRSTUVWXYZDotOne');
  // One has index 27, so Twenty has 27 + 19 = 46. Everything from there on must be exactly the
  // shared names, "Tree" included, with nothing extra.
  expect(general.slice(46)).toEqual(['Twenty', ...shared]);
});

// Loads the packs one after the other, as the comparison needs the pictures of the earlier ones.
test('symbols are pictures of 24 or 25 units, and a name has one picture in all packs', async () => {
  // Collects the pictures of all packs by name, across the turns of the loop.
  const pictures = new Map<string, string>();
  for (const pack of iconPackCatalogue) {
    const { fetchIcons } = await pack.load();
    for (const [name, picture] of Object.entries(await fetchIcons())) {
      const { documentElement: root } = new DOMParser().parseFromString(
        atob(picture),
        'image/svg+xml',
      );
      // An attribute that is missing reads as null and fails the pattern below.
      const [width, height] = [root.getAttribute('width'), root.getAttribute('height')];
      // Width and height may differ, as in 24 by 25. The name is passed along so that a failure
      // tells which symbol it is about.
      expect(`${width} ${height}`, name).toMatch(/^2[45] 2[45]$/);
      // With a view box equal to the size, one unit inside the drawing is one unit of the picture.
      expect(root.getAttribute('viewBox'), name).toBe(`0 0 ${width} ${height}`);
      // Drawings know a symbol by its name alone.
      const isOther = (pictures.get(name) ?? picture) !== picture;
      // A name met for the first time is compared with its own picture and passes; from the second
      // pack on, the base64 texts have to be equal.
      expect(isOther, `"${name}" is another picture in an earlier pack`).toBe(false);
      pictures.set(name, picture);
    }
  }
  // Shared pictures must reach people through at least one pack of the catalogue.
  expect(shared.filter((name) => !pictures.has(name))).toEqual([]);
});

// Ties the fallback to the catalogue's order: with another pack in front of pest, this fails.
test('whoever asks for a pack that isn’t listed gets the first', async () => {
  expect(await loadIconPack('reptiles')).toEqual(await fetchPest());
});

// Loading sets out when iconPack is called, not when the pack is asked for. The rejection is kept
// in its promise, and whoever awaits the pack gets it.
test('a picture that is missing keeps the whole pack away, again and again', async () => {
  const fetchIcons = iconPack(
    { Own: 'PHN2Zy8+' },
    {
      'Drain.svg': async () => '<svg/>',
      'Fuse.svg': () => Promise.reject(new Error('No signal')),
      'Soil.svg': async () => '<svg/>',
    },
  );
  // Drain and Soil load well, yet no part of the pack is handed out.
  await expect(fetchIcons()).rejects.toThrow('No signal');
  // The second call awaits the same promise as the first, so it fails in the same way without
  // another attempt to load.
  await expect(fetchIcons()).rejects.toThrow('No signal');
});
