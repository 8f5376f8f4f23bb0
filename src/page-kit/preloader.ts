import { find } from './find';

const standing = new Map<symbol, string>();

/** The blocking "please wait". It stands until everyone who showed it has ended it. */
export const preloader = {
  /** Returns the function that ends it: keep it and call it in `finally`. */
  show(title = ''): () => void {
    const owner = Symbol();
    standing.set(owner, title || 'Loading...');
    draw();
    return () => {
      standing.delete(owner);
      draw();
    };
  },

  /** Ends all of them, whoever showed them. */
  hide(): void {
    standing.clear();
    draw();
  },
};

function draw(): void {
  const title = [...standing.values()].at(-1);
  const shown = document.querySelector<HTMLElement>('.preloader');
  if (title === undefined) {
    shown?.remove();
    return;
  }
  find(shown ?? addPreloader(), '.preloader-title').textContent = title;
}

function addPreloader(): HTMLElement {
  const element = document.createElement('div');
  element.className = 'preloader';
  element.role = 'alert';
  element.ariaBusy = 'true';
  element.innerHTML =
    '<div class="preloader-card"><span class="spinner"></span><span class="preloader-title"></span></div>';
  document.body.append(element);
  return element;
}
