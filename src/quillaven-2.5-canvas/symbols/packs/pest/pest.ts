import pestIcon from '../../../icons/pest-icon.svg?raw';
import { iconPack, iconsOf, sharedPictures } from '../icon-pack';

/** Listed before all other symbols, which follow in the order of their names. */
const TERMITES = [
  'Termite Activity - Live 2',
  'Termite Activity - Live-1',
  'Termite Activity - Live',
  'Termite Damage',
  'Termite Dusting-1',
  'Termite Dusting',
  'Termite Foam',
  'Termite Nest-1',
  'Termite Nest',
  'Termite Treatment',
  'Termite-Workings-1',
  'Termite Workings 2',
  'Termite Workings',
];

const own = iconsOf({
  ...import.meta.glob<string>(['./pictures/*.svg', '../shared/Tree.svg'], {
    eager: true,
    query: '?raw',
    import: 'default',
  }),
  'Termite-Workings-1.svg': pestIcon,
});
const termites = Object.fromEntries(TERMITES.map((name) => [name, own[name] ?? '']));

/** Loaded with the pack, but listed among the pictures that are loaded one by one. */
const atHand = import.meta.glob<string>(['./at-hand/*.svg', '../shared/Strapping.svg'], {
  eager: true,
  query: '?raw',
  import: 'default',
});

export const fetchIcons = iconPack(
  { ...termites, ...own },
  {
    ...sharedPictures,
    ...import.meta.glob<string>('./later/*.svg', { query: '?raw', import: 'default' }),
    ...atHand,
  },
);
export default fetchIcons;
