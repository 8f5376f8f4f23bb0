/** Long texts stay for as long as it takes to read them. */
const shownFor = (text: string): number => Math.max(3000, text.length * 60);

let timer: ReturnType<typeof setTimeout> | undefined;

/**
 * A short message at the bottom of the screen. A new one takes the place of the last. What is only
 * true of one page goes with that page's signal.
 */
export const GLOBAL_TOAST = {
  show(text: string, signal?: AbortSignal): void {
    const toast = document.querySelector<HTMLElement>('.toast') ?? document.createElement('div');
    toast.className = 'toast';
    toast.role = 'status';
    toast.textContent = text;
    document.body.append(toast);
    clearTimeout(timer);
    timer = setTimeout(() => toast.remove(), shownFor(text));
    signal?.addEventListener('abort', () => {
      if (toast.textContent === text) toast.remove();
    });
  },
};
