/**
 * Turns finger movements on an element into a CSS transform. The pointer handlers keep the last
 * event of each finger that is down, work out the next scale and shift from the current look, and
 * pass it to one function that limits and draws it. Only that function replaces the look, so the
 * limits hold after each step.
 */
const CLOSEST = 4;
const DOUBLE_TAP = 300;

interface Look {
  scale: number;
  x: number;
  y: number;
}

/** Lets people look closer at an element: two fingers or a double tap, then one finger moves it. */
export function letZoom(element: HTMLElement): void {
  const fingers = new Map<number, PointerEvent>();
  let look: Look = { scale: 1, x: 0, y: 0 };
  let lastTap = 0;

  const show = (next: Look): void => {
    const scale = Math.min(CLOSEST, Math.max(1, next.scale));
    // A transform grows an element from its centre by default, so half of the growth sticks out on
    // each side: 300 pixels wide at scale 2, it may shift 150 either way. At scale 1 that leaves
    // 0, which centres it again.
    const reach = {
      x: (element.clientWidth * (scale - 1)) / 2,
      y: (element.clientHeight * (scale - 1)) / 2,
    };
    look = { scale, x: within(next.x, reach.x), y: within(next.y, reach.y) };
    element.style.transform = `translate(${look.x}px, ${look.y}px) scale(${scale})`;
    // At its own size the element leaves one finger to whatever scrolls around it.
    element.style.touchAction = scale > 1 ? 'none' : 'pan-x pan-y';
  };

  element.addEventListener('pointerdown', (event) => {
    fingers.set(event.pointerId, event);
    if (fingers.size > 1) return;
    if (event.timeStamp - lastTap < DOUBLE_TAP) show({ scale: look.scale > 1 ? 1 : 2, x: 0, y: 0 });
    lastTap = event.timeStamp;
  });
  element.addEventListener('pointermove', (event) => {
    const before = fingers.get(event.pointerId);
    if (!before) return;
    const other = [...fingers.values()].find(({ pointerId }) => pointerId !== event.pointerId);
    if (other) {
      // Measured from the previous move, not from the start of the pinch: fingers going from 100
      // to 150 pixels apart turn scale 2 into 3.
      show({ ...look, scale: (look.scale * distance(event, other)) / distance(before, other) });
    } else if (look.scale > 1) {
      show({
        ...look,
        x: look.x + event.clientX - before.clientX,
        y: look.y + event.clientY - before.clientY,
      });
    }
    fingers.set(event.pointerId, event);
  });
  for (const type of ['pointerup', 'pointercancel'] as const) {
    element.addEventListener(type, ({ pointerId }) => fingers.delete(pointerId));
  }
  show(look);
}

const within = (value: number, reach: number): number => Math.min(reach, Math.max(-reach, value));

/**
 * At least 1, so two fingers on one spot can't make the pinch divide by zero.
 */
const distance = (one: PointerEvent, other: PointerEvent): number =>
  Math.max(1, Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY));
