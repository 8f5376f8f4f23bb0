import type { TextInput } from '../fields/formText/input';

/** All that decides where a text wraps. */
const shaping = [
  'box-sizing',
  'width',
  'padding',
  'border',
  'font',
  'letter-spacing',
  'word-spacing',
  'text-indent',
  'text-transform',
  'tab-size',
];

const LEAST = 30;

/** How far below the top of a box of several lines the line ends in which somebody types. */
export function belowCaret(input: TextInput): number {
  const mirror = mirrorOf(input);
  const look = getComputedStyle(input);
  for (const name of shaping) mirror.style.setProperty(name, look.getPropertyValue(name));
  const caret = document.createElement('span');
  caret.textContent = '|';
  mirror.replaceChildren(input.value.slice(0, input.selectionEnd ?? undefined), caret);
  const { offsetTop, offsetHeight } = caret;
  mirror.replaceChildren();
  return offsetTop - input.scrollTop + Math.max(LEAST, offsetHeight);
}

/** Takes the text of a box as the box does, unseen. */
function mirrorOf(input: TextInput): HTMLElement {
  const id = `${input.id}--mirror-div`;
  const known = document.getElementById(id);
  const mirror = known ?? document.createElement('div');
  mirror.id = id;
  mirror.className = 'lookup-mirror';
  if (!known) input.after(mirror);
  return mirror;
}
