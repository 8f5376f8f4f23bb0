/*
 * Draws one symbol as a toggle button that reports a tap and leaves it to the parent to say what
 * is selected. The name is both tooltip and spoken label, as the picture is only a background.
 */
import type { ReactElement } from 'react';
import { svgIconDataUrl } from '../../icons/icon-set';

interface Props {
  /** SVG in base64. */
  picture: string;
  name: string;
  isSelected: boolean;
  onSelect(): void;
  /** How many of it the page has. */
  count?: number;
  /**
   * Applies only while the cell isn't selected, since the selected style takes its place.
   */
  className?: string;
  size?: { width?: string; height?: string };
}

/** A picture that people may choose. */
export const PictureCell = ({
  picture,
  name,
  isSelected,
  onSelect,
  count = 0,
  className = '',
  size,
}: Props): ReactElement => (
  <button
    type="button"
    className={`picture-cell ${isSelected ? 'icon-selected' : className}`}
    title={name}
    aria-label={name}
    aria-pressed={isSelected}
    onClick={onSelect}
  >
    <div className="tlui-icon__backdrop" />
    <div
      className="tlui-icon tlui-button__icon icon-item"
      style={{ ...size, backgroundImage: `url("${svgIconDataUrl(picture)}")` }}
    />
    {count > 0 && <span className="icon-count">{count}</span>}
  </button>
);
