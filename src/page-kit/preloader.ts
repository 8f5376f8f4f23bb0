import { find } from './find';
import { cover } from './popup';

interface Wait {
  title: string;
  below?: HTMLElement;
  /** Whoever showed it leaves its end to `hide`. */
  isLeft?: boolean;
}

/** Offered to people once they have waited for long. */
interface WayOut {
  /** In milliseconds. */
  after?: number;
  text?: string;
  take(): void;
}

/** A line that hangs holds nobody for longer. */
const PATIENCE = 8000;

const standing = new Set<Wait>();

/** The blocking "please wait". It stands until everyone who showed it has ended it. */
export const preloader = {
  /**
   * Returns the function that ends it: keep it and call it in `finally`. `below` stands under the
   * title, for a long wait: how far it is, and a way out of it.
   */
  show(title = '', below?: HTMLElement): () => void {
    return begin({ title, below });
  },

  /** The same for a wait that nobody has to sit out. A back press takes the way out too. */
  showWithWayOut(
    title: string,
    { after = PATIENCE, text = 'Stop waiting', take }: WayOut,
  ): () => void {
    const wait: Wait = { title };
    const end = begin(wait);
    const patience = setTimeout(() => {
      const button = document.createElement('button');
      Object.assign(button, {
        type: 'button',
        className: 'link preloader-cancel',
        textContent: text,
      });
      button.addEventListener('click', take);
      wait.below = button;
      draw();
    }, after);
    return () => {
      clearTimeout(patience);
      end();
    };
  },

  /**
   * For callers from outside, who keep nothing that would end it: `hide` does. Every command that fails
   * calls that, also one that nobody waits for.
   */
  showUntilHidden(title = '', below?: HTMLElement): () => void {
    return begin({ title, below, isLeft: true });
  },

  hide(): void {
    for (const wait of standing) if (wait.isLeft) standing.delete(wait);
    draw();
  },

  /** For a worker who has been signed out: whoever comes next doesn't wait for their work. */
  endAll(): void {
    standing.clear();
    draw();
  },
};

/**
 * Keeps people waiting for work that may take long, such as a download. After a moment they may stop, and
 * it rejects with the reason given: with nothing, when there is nothing to tell them.
 */
export async function waitFor<Result>(
  work: Promise<Result>,
  title = '',
  reason?: unknown,
): Promise<Result> {
  const { promise: stopped, reject } = Promise.withResolvers<never>();
  const end = preloader.showWithWayOut(title, { take: () => reject(reason) });
  return Promise.race([work, stopped]).finally(end);
}

function begin(wait: Wait): () => void {
  standing.add(wait);
  draw();
  return () => {
    standing.delete(wait);
    draw();
  };
}

let uncover = (): void => {};

function draw(): void {
  const wait = [...standing].at(-1);
  const shown = document.querySelector<HTMLElement>('.preloader');
  if (!wait) {
    if (!shown) return;
    shown.remove();
    uncover();
    return;
  }
  const text = find(shown ?? addPreloader(), '.preloader-text');
  find(text, '.preloader-title').textContent = wait.title || 'Loading...';
  const below = text.children[1];
  if (below === wait.below) return;
  below?.remove();
  if (wait.below) text.append(wait.below);
}

function addPreloader(): HTMLElement {
  const element = document.createElement('div');
  element.className = 'preloader';
  element.role = 'alert';
  element.ariaBusy = 'true';
  element.innerHTML = `<div class="preloader-card"><span class="spinner"></span>
    <div class="preloader-text"><span class="preloader-title"></span></div></div>`;
  document.body.append(element);
  uncover = cover(element);
  return element;
}
