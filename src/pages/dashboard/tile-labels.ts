/** Writes on a tile of the older menu, where the open page has it. */
function labelTile(tile: 'dashboard-job' | 'dashboard-lead', text: string): void {
  const label = document.querySelector(`.${tile} label`);
  if (label) label.textContent = text;
}

window.addEventListener('api.db.job.count', ({ detail }) =>
  labelTile('dashboard-job', `Jobs ${detail.count || ''}`),
);
window.addEventListener('sync.leadCount', ({ detail }) =>
  labelTile('dashboard-lead', `Leads ${detail}`),
);
