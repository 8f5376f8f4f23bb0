const DAY = 86_400;
const HOUR = 3600;

const counted = (amount: number | string, unit: string): string =>
  `${amount} ${unit}${Number(amount) > 1 ? 's' : ''}`;

/** How far a job of a series has been moved, by the seconds from its new start to the one before. */
export function moveText(earlier: number): string {
  if (earlier === 0) return 'No changes';
  const distance = Math.abs(earlier);
  const days = Math.floor(distance / DAY);
  const hours = Math.round(((distance - days * DAY) / HOUR) * 100) / 100;
  const direction = earlier > 0 ? 'Move back ' : 'Move forward ';
  if (days > 0) {
    return `${direction}${counted(days, 'day')}${hours ? ` and ${counted(hours, 'hour')}` : ''}`;
  }
  if (!hours) return '';
  return direction + counted(earlier > 0 ? hours.toFixed(2) : hours, 'hour');
}
