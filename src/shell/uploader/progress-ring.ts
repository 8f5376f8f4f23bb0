import './progress-ring.css';

/** Progress comes many times a second; the ring moves at most twice. */
const REDRAW_AFTER = 500;

/** A ring of length 1, so that the share sent is what is left of its gap. */
const MARKUP = `
  <svg viewBox="0 0 56 56" aria-hidden="true">
    <circle class="upload-ring-track" cx="28" cy="28" r="25" />
    <circle class="upload-ring-sent" cx="28" cy="28" r="25" pathLength="1" />
  </svg>
  <span></span>`;

/** A round button over the page, for as long as files are going up. */
export class ProgressRing {
  private button?: HTMLButtonElement;
  private redrawing?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly queue: { readonly isBusy: boolean; readonly share: number },
    private readonly onTap: () => void,
  ) {}

  inject(): void {
    if (this.button) return;
    this.button = document.createElement('button');
    this.button.type = 'button';
    this.button.className = 'upload-ring';
    this.button.ariaLabel = 'Upload Progress';
    this.button.innerHTML = MARKUP;
    this.button.addEventListener('click', this.onTap);
    document.body.append(this.button);
    this.refresh();
  }

  remove(): void {
    this.button?.remove();
    this.button = undefined;
  }

  refresh(): void {
    if (this.button) this.button.hidden = !this.queue.isBusy;
    this.redrawing ??= setTimeout(() => this.draw(), REDRAW_AFTER);
  }

  private draw(): void {
    this.redrawing = undefined;
    const { share } = this.queue;
    const arc = this.button?.querySelector<SVGElement>('.upload-ring-sent');
    if (arc) arc.style.strokeDashoffset = String(1 - share);
    const text = this.button?.querySelector('span');
    if (text) text.textContent = `${Math.floor(share * 100)}%`;
  }
}
