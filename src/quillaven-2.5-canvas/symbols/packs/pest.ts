/*
 * Puts the termite symbols at the front of the pest pack, and the rest of its own pictures after
 * them.
 */
import pestIcon from '../../icons/pest-icon.svg?raw';
import { type IconMap, iconPack, iconsOf, inNameOrder, onDemandNames } from './icon-pack';

/** They come before all others, which follow in the order of their names. */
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

/**
 * The icon from the pack's button is used for this name too; standing last, it wins over a file of
 * the same name.
 */
const own = iconsOf({
  ...import.meta.glob<string>('./pest/*.svg', { eager: true, query: '?raw', import: 'default' }),
  'Termite-Workings-1.svg': pestIcon,
});
const termites = Object.fromEntries(TERMITES.map((name) => [name, own[name] ?? '']));

const atHand = iconsOf(
  import.meta.glob<string>('./pest-more/*.svg', { eager: true, query: '?raw', import: 'default' }),
);

const more = [...new Set([...onDemandNames, ...Object.keys(atHand)])].sort(inNameOrder);

/**
 * A key keeps the place where it first appears, so termites must be spread before own.
 */
export const fetchIcons: () => Promise<IconMap> = iconPack({ ...termites, ...own }, more, atHand);
export default fetchIcons;
