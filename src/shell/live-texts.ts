/** What open pages show of the services' events. */

const write = (selector: string, text: string): void => {
  for (const element of document.querySelectorAll(selector)) element.textContent = text;
};

// The tiles of the older menu.
window.addEventListener('api.db.job.count', ({ detail }) =>
  write('.dashboard-job label', `Jobs ${detail.count || ''}`),
);
window.addEventListener('sync.leadCount', ({ detail }) =>
  write('.dashboard-lead label', `Leads ${detail}`),
);

// The row of a saved form in the forms list.
window.addEventListener('form.submitted', ({ detail: id }) =>
  document.getElementById(`li-submitted-text-sfid-${id}`)?.remove(),
);

// The row of a job in the job list.
window.addEventListener('job.downloaded', ({ detail: jobID }) =>
  write(`.job-list-offline-status-${CSS.escape(String(jobID))}`, 'Yes'),
);

// The page of a client.
window.addEventListener('client.note', ({ detail: text }) => write('#clientViewLatestNote', text));
