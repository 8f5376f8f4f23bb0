const SHOWN_FOR = 3000;

let timer: ReturnType<typeof setTimeout> | undefined;

/** A short message at the bottom of the screen. A new one takes the place of the last. */
export const GLOBAL_TOAST = {
  show(text: string): void {
    const toast = document.querySelector<HTMLElement>('.toast') ?? document.createElement('div');
    toast.className = 'toast';
    toast.role = 'status';
    toast.textContent = text;
    document.body.append(toast);
    clearTimeout(timer);
    timer = setTimeout(() => toast.remove(), SHOWN_FOR);
  },
};
