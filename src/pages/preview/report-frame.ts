import { Latest } from '../../core/latest';
import { process } from '../../form/report/process';

/** Shows one report at a time, in a frame in which nothing runs. */
export class ReportFrame {
  readonly #page: Promise<Document>;
  readonly #asking = new Latest();
  /** The report on show. Its pictures last as long. */
  #shown = new AbortController();

  constructor(frame: HTMLIFrameElement) {
    this.#page = new Promise((resolve) => {
      frame.addEventListener('load', () => resolve(frame.contentDocument as Document));
    });
  }

  /** Fills in a template and shows it, unless another one has been asked for by then. */
  async show(read: () => Promise<string>): Promise<void> {
    const signal = this.#asking.begin();
    const next = new AbortController();
    const report = await process(await read(), next.signal);
    const page = await this.#page;
    if (signal.aborted) {
      next.abort();
      return;
    }
    this.#shown.abort();
    this.#shown = next;
    page.body.replaceChildren(report);
    page.defaultView?.scrollTo(0, 0);
    fitToScreen(report);
  }

  close(): void {
    this.#asking.end();
    this.#shown.abort();
  }
}

/** Templates are made for paper, where pages end and things have their fixed places. */
function fitToScreen(report: HTMLElement): void {
  // Links lead nowhere: the frame gets no new windows.
  for (const link of report.querySelectorAll('a, area')) link.setAttribute('target', '_blank');
  for (const cell of report.querySelectorAll<HTMLElement>(':is(td, th)[width]')) {
    const width = cell.getAttribute('width') ?? '';
    cell.style.width = Number(width) ? `${width}px` : width;
  }
  for (const { sheet } of report.querySelectorAll('style')) fitRules(sheet?.cssRules);
}

function fitRules(rules: Iterable<CSSRule> = []): void {
  for (const rule of rules) {
    const { selectorText, style, cssRules } = rule as Partial<CSSStyleRule>;
    if (style) {
      if (selectorText === 'td span') style.removeProperty('display');
      if (selectorText === 'body') style.padding = '0px';
      if (selectorText === '.form-table' || selectorText === '#footer') style.width = '100%';
      if (/^(absolute|fixed)$/.test(style.position)) style.removeProperty('position');
    }
    fitRules(cssRules);
  }
}
