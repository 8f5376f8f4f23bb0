/*
 * Turns the preview modules of the newer screens into a flat table of functions, each of which
 * opens a page and draws one state in it. A preview titled "Button" with a state "Busy" would be
 * listed as "Button/Busy"; if two share a name, the later one wins.
 */
import { find, pages } from '../page-kit';
import { drawScreen } from '../screens/draw-screen';
import type { Preview } from '../screens/preview';
import { uiPackage } from './ui-package';

/**
 * Loaded eagerly, because the table is built at once and needs the modules' contents.
 */
const files = import.meta.glob<{ default: Preview }>('../screens/**/*.preview.tsx', {
  eager: true,
});

/** Each state of each component of the newer screens, by the names under which it is listed. */
export const components: Record<string, () => void> = Object.fromEntries(
  [...Object.values(files).map((file) => file.default), ...uiPackage].flatMap((preview) =>
    Object.keys(preview.previews).map((state) => [
      `${preview.title}/${state}`,
      () => show(preview, state),
    ]),
  ),
);

function show({ layout, previews }: Preview, state: string): void {
  const { element } = pages.open(
    'preview',
    '<div class="page"><div class="screen-slot"></div></div>',
    { animate: false },
  );
  const slot = find(element, '.screen-slot');
  // A preview that names no layout is padded too; just "fullscreen" goes without.
  slot.classList.toggle('preview-padded', layout !== 'fullscreen');
  const screen = previews[state]?.();
  if (screen) drawScreen(slot, screen);
}
