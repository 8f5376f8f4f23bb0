/** Writes on a tile of the main menu, where the open page has it. */
export function labelTile(tile: 'dashboard-job' | 'dashboard-lead', text: string): void {
  const label = document.querySelector(`.${tile} label`);
  if (label) label.textContent = text;
}
