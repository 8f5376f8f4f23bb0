import type { ReactElement } from 'react';

/** Each row of lines, which fades in as people come nearer. */
const levels = [
  { min: 0.15, mid: 1, step: 4 },
  { min: 0.7, mid: 2.5, step: 1 },
];

/** Cells of less than a pixel can't be drawn. */
export const usableGridSize = (size: number): number => Math.max(1, size || 1);

export const patternIds = levels.map(({ step }) => `grid-${step}`);

export function gridPatternLevels(gridSize: number, zoom: number): ReactElement[] {
  return levels.map(({ min, mid, step }) => {
    const cell = step * usableGridSize(gridSize) * zoom;
    const offset = 0.5 % cell;
    const opacity = zoom < mid ? (zoom - min) / (mid - min) : 1;
    const line = { stroke: 'black', strokeWidth: 0.5, opacity };
    return (
      <pattern
        key={step}
        id={`grid-${step}`}
        width={cell}
        height={cell}
        patternUnits="userSpaceOnUse"
      >
        <line x1={0} y1={offset} x2={cell} y2={offset} {...line} />
        <line x1={offset} y1={0} x2={offset} y2={cell} {...line} />
      </pattern>
    );
  });
}
