interface FileWish {
  /** Types as a file input takes them: "image/*", ".pdf". */
  accept?: string;
  /** Phones open the camera instead. */
  fromCamera?: boolean;
  several?: boolean;
}

/** The phone's own chooser of files, and its camera. A test puts its own function in place. */
export const fileChooser = {
  /** Opens in answer to a tap. Gives no files when the person chooses none. */
  open({ accept = '', fromCamera = false, several = false }: FileWish = {}): Promise<File[]> {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = accept;
    input.multiple = several;
    input.toggleAttribute('capture', fromCamera);
    input.hidden = true;
    // Some phones forget an input that isn't in the page, and never tell what was chosen.
    document.body.append(input);
    return new Promise((resolve) => {
      const tell = (): void => {
        input.remove();
        resolve([...(input.files ?? [])]);
      };
      input.addEventListener('change', tell);
      input.addEventListener('cancel', tell);
      input.click();
    });
  },
};
