/*
 * Gives, for each kind of decoration, the step from its centre to the corner where its square
 * begins. The direction of the segment picks the case, and `along` supplies the signs that make
 * walls drawn either way agree.
 */
import { type Point, segmentDirection } from './geometry';
import type { WallDecoration, WallPoint } from './wall';

interface OffsetCalculator {
  /** Where the square around a decoration begins, seen from its centre. */
  calculateOffset(
    decoration: Pick<WallDecoration, 'size'> & Partial<WallDecoration>,
    first: Pick<WallPoint, 'x' | 'y'>,
    second: Pick<WallPoint, 'x' | 'y'>,
    along: Point,
  ): { xOffset: number; yOffset: number };
}

/** The square lies on the middle of the wall. */
export const WindowOffsetCalculator: OffsetCalculator = {
  // For size 64 on a wall running right, with `along` at 1, 0, both offsets are -32, so the wall
  // passes through the middle.
  calculateOffset({ size }, first, second, along) {
    const half = size / 2;
    switch (segmentDirection(first, second)) {
      case 'up':
        return { xOffset: -half, yOffset: along.y * half };
      case 'down':
        return { xOffset: -half, yOffset: -along.y * half };
      case 'left':
        return { xOffset: along.x * half, yOffset: -half };
      case 'right':
        return { xOffset: -along.x * half, yOffset: -half };
    }
  },
};

/** The square lies on the side to which the door swings. */
export const DoorOffsetCalculator: OffsetCalculator = {
  // In the same case a door gets -32 and 0, which puts its square below the wall, and with flipV
  // -32 and -64, which puts it above.
  calculateOffset({ size, flipV = false }, first, second, along) {
    const x = along.x * (size / 2);
    const y = along.y * (size / 2);
    switch (segmentDirection(first, second)) {
      case 'up':
        return { xOffset: -x - (flipV ? size : 0), yOffset: y };
      case 'down':
        return { xOffset: -x - (flipV ? 0 : size), yOffset: -y };
      case 'left':
        return { xOffset: x, yOffset: (flipV ? y : -y) - (flipV ? 0 : size) };
      case 'right':
        return { xOffset: -x, yOffset: (flipV ? y : -y) - (flipV ? size : 0) };
    }
  },
};

const calculators: Record<string, OffsetCalculator> = {
  door: DoorOffsetCalculator,
  window: WindowOffsetCalculator,
};

export const DecorationOffsetCalculators = {
  // Asking for own keys only keeps a type such as "toString" from finding an inherited member; an
  // unknown type gives undefined.
  getCalculator: (type: string): OffsetCalculator | undefined =>
    Object.hasOwn(calculators, type) ? calculators[type] : undefined,
};
