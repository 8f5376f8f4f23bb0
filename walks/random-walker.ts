/** A person who taps whatever is in sight, faster than anybody should, and always wants to find home again. */
import { fileURLToPath } from 'node:url';
import type { Phone } from './phone';

export interface Worker {
  name: string;
  password: string;
  /** Ends a form that is locked for customers. */
  passcode: string;
}

/** Numbers from 0 up to 1, the same ones for the same seed. */
export function randomNumbers(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

interface Control {
  name: string;
  x: number;
  y: number;
  takesText: boolean;
  /** How many options it offers. */
  options: number;
}

interface Screen {
  controls: Control[];
  /** All that can be read, and what screen readers say. */
  text: string;
  /** What the dialog on top lets people answer. */
  answers: string[];
}

/** In the page: what somebody sees there, and what a finger reaches. */
function look(): Screen {
  const reachable =
    'button, a[href], input, select, textarea, label, summary, canvas, iframe, [contenteditable="true"], [role="button"], [role="tab"], [role="menuitem"], [role="option"]';
  const typed =
    'textarea, [contenteditable="true"], input:not([type="checkbox"], [type="radio"], [type="range"], [type="file"], [readonly])';
  const controls: Control[] = [];
  for (const element of document.querySelectorAll<HTMLElement>(reachable)) {
    const box = element.getBoundingClientRect();
    const [x, y] = [Math.round(box.x + box.width / 2), Math.round(box.y + box.height / 2)];
    const hit = box.width > 0 && document.elementFromPoint(x, y);
    if (!hit || !element.contains(hit) || element.matches(':disabled')) continue;
    const { ariaLabel, textContent, title, id, className } = element;
    const name = ariaLabel || textContent || title || id || className;
    controls.push({
      name: `${element.localName} "${String(name).replace(/\s+/g, ' ').trim().slice(0, 40)}"`,
      x,
      y,
      takesText: element.matches(typed),
      options: element instanceof HTMLSelectElement ? element.options.length : 0,
    });
  }
  const spoken = [...document.querySelectorAll('[aria-label]')].map(({ ariaLabel }) => ariaLabel);
  const dialog = [...document.querySelectorAll('dialog:modal')].at(-1);
  // biome-ignore lint/performance/useDomNodeTextContent: what is hidden isn't read
  const read = document.body.innerText;
  return {
    controls,
    text: [read, ...spoken].join('\n'),
    answers: [...(dialog?.querySelectorAll('button') ?? [])].map(({ textContent }) => textContent),
  };
}

const isMainMenu = (controls: Control[]): boolean =>
  ['Forms', 'Resources', 'Settings'].every((name) =>
    controls.some((control) => control.name === `button "${name}"`),
  );

/**
 * In the page: keeps people out of the dialler and of maps. The browser would ask, unseen, whether it may
 * open them, and take no taps until it is answered.
 */
export function stayInApp(): void {
  window.navigation?.addEventListener('navigate', (event) => {
    if (/^(tel|sms|mailto|geo|maps|comgooglemaps):/.test(event.destination.url ?? '')) {
      event.preventDefault();
    }
  });
}

/** What only programmers say, and what is left of a template that went wrong. */
const PROGRAMMERS_WORDS =
  /.*(\b(undefined|null|NaN|Infinity|Invalid Date|Failed to fetch|[A-Z]\w*(Error|Exception))\b|\[object |is not a function|\{\{|&(amp|lt|gt|quot|#\d+);).*/;

const TEXTS = [
  'Ladder 7',
  '12',
  "O'Neil & Sons <3",
  '-3.50',
  '2-3',
  'Straße 9, Ω',
  '0',
  'sam@example.com',
];
const PICTURE = fileURLToPath(
  new URL('../company-server/sample/files/tap-before.jpg', import.meta.url),
);
/** A page that does nothing for so long is as good as dead. */
const PATIENCE = 60_000;

async function inTime(work: Promise<void>): Promise<void> {
  let timer: NodeJS.Timeout | undefined;
  const tooLate = new Promise<never>((_resolve, reject) => {
    timer = setTimeout(() => reject(new Error('The page does nothing any more.')), PATIENCE);
  });
  work.catch(() => {}); // whoever came too late isn't heard
  await Promise.race([work, tooLate]).finally(() => clearTimeout(timer));
}

export class RandomWalker {
  /** What has been done, for whoever walks the same way again. */
  readonly steps: string[] = [];
  readonly #phone: Phone;
  readonly #worker: Worker;
  readonly #random: () => number;
  readonly #address: string;
  #isOffline = false;
  #isDead = false;
  #lostTaps = 0;
  #errors: string[] = [];

  constructor(phone: Phone, worker: Worker, random: () => number) {
    this.#phone = phone;
    this.#worker = worker;
    this.#random = random;
    const { page } = phone;
    this.#address = page.url();
    page.on('crash', () => {
      this.#isDead = true;
    });
    page.on('pageerror', (error) => this.#errors.push(error.stack ?? String(error)));
    page.on('filechooser', (chooser) => void chooser.setFiles(PICTURE).catch(() => {}));
    page.on('dialog', (dialog) => void dialog.accept().catch(() => {}));
    // A page of somebody else's, which is none of the app's screens.
    page.context().on('page', (other) => void other.close().catch(() => {}));
  }

  /** Does something, anything. Throws when the page can't take it. */
  readonly step = (): Promise<void> => inTime(this.#doAnything());

  /** From wherever the page is now, with a signal. Throws when there is no way out. */
  readonly goHome = (): Promise<void> => inTime(this.#findHome());

  async #doAnything(): Promise<void> {
    const { page } = this.#phone;
    const { controls } = await this.#see();
    const kind = this.#random();
    if (kind < 0.04) await this.#pressBack();
    else if (kind < 0.08) await this.#scroll();
    else if (kind < 0.1) await this.#switchSignal();
    else if (kind < 0.14 || controls.length === 0) {
      const { width, height } = page.viewportSize() ?? { width: 0, height: 0 };
      const [x, y] = [this.#below(width), this.#below(height)];
      this.#note(`tap at ${x}, ${y}`);
      await this.#tap(x, y);
    } else await this.#use(this.#anyOf(controls));
    // Half of all people don't wait to see what comes.
    await page.waitForTimeout(this.#random() < 0.5 ? 0 : this.#below(600));
  }

  async #findHome(): Promise<void> {
    const { page } = this.#phone;
    if (this.#isOffline) await this.#switchSignal();
    this.#note('go home');
    const end = Date.now() + PATIENCE / 2;
    while (Date.now() < end) {
      const { answers, controls, text } = await this.#see();
      if (isMainMenu(controls)) return;
      if (answers.length > 0) await this.#answer(answers);
      else if (text.includes('Enter Passcode')) await this.#unlock();
      else if (controls.some(({ name }) => name === 'button "Login"')) {
        await this.#signIn(text).catch(() => {}); // the phone has done it by itself
      }
      // Nothing but a picture is there while the app starts.
      else if (controls.length > 0 && !(await this.#leaveBy(controls))) await this.#pressBack();
      await page.waitForTimeout(400);
    }
    throw new Error('There is no way out of this screen.');
  }

  #note(step: string): void {
    this.steps.push(step);
  }

  readonly #below = (limit: number): number => Math.floor(this.#random() * limit);

  readonly #anyOf = <Thing>(things: readonly Thing[]): Thing =>
    things[this.#below(things.length)] as Thing;

  /** Looks at the screen, and at what has gone wrong since. */
  async #see(): Promise<Screen> {
    if (this.#phone.page.url() === 'about:blank') {
      this.#note('open the app again');
      await this.#phone.page.goto(this.#address);
    }
    const screen = await this.#look();
    const [error] = this.#errors;
    if (error) throw new Error(`An error that nobody caught: ${error}`);
    const words = PROGRAMMERS_WORDS.exec(screen.text)?.[0];
    if (words) throw new Error(`People read: ${words.trim().slice(0, 200)}`);
    return screen;
  }

  /** A page that is on its way to another address is asked again. */
  async #look(): Promise<Screen> {
    const { page } = this.#phone;
    try {
      return await page.evaluate(look);
    } catch (error) {
      if (this.#isDead || /crashed/.test(String(error))) throw new Error('The page has died.');
      if (!/context was destroyed|navigation/i.test(String(error))) throw error;
      await page.waitForLoadState();
      return this.#look();
    }
  }

  async #use({ name, x, y, takesText, options }: Control): Promise<void> {
    const { page } = this.#phone;
    const isTwice = this.#random() < 0.2;
    this.#note(`${isTwice ? 'double tap' : 'tap'} ${name} at ${x}, ${y}`);
    await this.#tap(x, y);
    if (isTwice) await this.#tap(x, y);
    if (options > 0) {
      const presses = this.#below(options);
      this.#note(`press the arrow key ${presses} times`);
      for (let press = 0; press < presses; press += 1) await page.keyboard.press('ArrowDown');
      await page.keyboard.press('Enter');
    }
    if (takesText && this.#random() < 0.8) {
      const text = this.#anyOf(TEXTS);
      this.#note(`type ${text}`);
      await page.keyboard.type(text);
    }
  }

  /** Under a heavy load the browser may lose one. A page that takes no more taps at all is dead. */
  async #tap(x: number, y: number): Promise<void> {
    const { page } = this.#phone;
    const isTaken = await Promise.race([
      page.touchscreen.tap(x, y).then(() => true),
      new Promise((resolve) => setTimeout(resolve, PATIENCE / 6)),
    ]);
    this.#lostTaps = isTaken ? 0 : this.#lostTaps + 1;
    if (!isTaken) this.#note('(this tap was lost)');
    if (this.#lostTaps === 3) throw new Error('The page takes no taps any more.');
  }

  async #scroll(): Promise<void> {
    const distance = this.#below(1600) - 600;
    this.#note(`scroll by ${distance}`);
    await this.#phone.page.mouse.move(200, 400);
    await this.#phone.page.mouse.wheel(0, distance);
  }

  async #pressBack(): Promise<void> {
    this.#note('press back');
    await this.#phone.page.evaluate(() => history.back()).catch(() => {});
  }

  async #switchSignal(): Promise<void> {
    this.#isOffline = !this.#isOffline;
    this.#note(this.#isOffline ? 'lose the signal' : 'get a signal');
    await this.#phone.setOffline(this.#isOffline);
  }

  async #signIn(text: string): Promise<void> {
    const { page } = this.#phone;
    this.#note('sign in');
    const soon = { timeout: 5000 };
    // Off line only those get in whom the phone remembers.
    if (/Incorrect password|has not logged into/.test(text)) {
      await page.getByRole('button', { name: 'Offline mode' }).click(soon);
    }
    await page.getByLabel('Company').fill('copperline', soon);
    await page.getByLabel('Username').fill(this.#worker.name, soon);
    await page.getByRole('textbox', { name: 'Password' }).fill(this.#worker.password, soon);
    await page.getByRole('button', { name: 'Login', exact: true }).click(soon);
  }

  /** Out of a form that is locked for customers. */
  async #unlock(): Promise<void> {
    this.#note('type the passcode');
    for (const digit of this.#worker.passcode) {
      const key = this.#phone.page.getByRole('button', { name: digit, exact: true });
      await key.click({ timeout: 5000 }).catch(() => {});
    }
  }

  /** The first answer lets people go, whatever is asked. */
  async #answer([first = '']: string[]): Promise<void> {
    this.#note(`answer ${first}`);
    await this.#phone.page
      .locator('dialog:modal')
      .last()
      .getByRole('button', { name: first, exact: true })
      .first()
      .click({ timeout: 5000 })
      .catch(() => {}); // gone by itself
  }

  /** Screens that don't listen to a back press have a control of their own. */
  async #leaveBy(controls: Control[]): Promise<boolean> {
    if (this.#random() < 0.5) return false;
    const ways = controls.filter(({ name }) =>
      /"(back|close|cancel|exit|done|abort|leave|menu|login here|get started)\b/i.test(name),
    );
    if (ways.length === 0) return false;
    const { name, x, y } = this.#anyOf(ways);
    this.#note(`tap ${name}`);
    await this.#tap(x, y);
    return true;
  }
}
