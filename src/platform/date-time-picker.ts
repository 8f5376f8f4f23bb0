/** The phone's own date and time pickers. A test puts its own function in place. */
export const dateTimePicker = {
  /**
   * Opens beside an element, in answer to a tap. Values are written as 2024-03-05 and 14:30. Some
   * phones tell every value that is tried, some only the last; a cancelled pick tells nothing.
   */
  open(
    kind: 'date' | 'time',
    value: string,
    beside: HTMLElement,
    onPick: (value: string) => void,
    clock: 12 | 24 = 12,
  ): void {
    last?.remove();
    const input = document.createElement('input');
    last = input;
    input.type = kind;
    input.value = value;
    // Some browsers show the clock of the field's language, the others that of the phone.
    input.lang = clock === 24 ? 'en-GB' : 'en-US';
    // Without it the picker has a button that empties the input.
    input.required = true;
    input.tabIndex = -1;
    input.ariaHidden = 'true';
    const { left, top, width, height } = beside.getBoundingClientRect();
    input.style.cssText = `position: fixed; left: ${left}px; top: ${top}px; width: ${width}px; height: ${height}px; opacity: 0; pointer-events: none`;
    input.addEventListener('change', () => {
      if (input.value) onPick(input.value);
    });
    document.body.append(input);
    input.showPicker();
  },
};

/** Pickers don't tell when they close, so an input goes when the next one comes. */
let last: HTMLInputElement | undefined;
