/*
 * Plays a made-up synchronisation on the sync bar. `showSync` resets and shows the bar, sets the
 * totals, then lets a timer advance the counts until step 40, about six seconds later, stops it
 * and hides the bar.
 */
import { syncbar } from '../shell/syncbar/syncbar';

const TICK = 150;

/** A synchronisation of forty steps. A tap on the bar shows its parts. */
export function showSync(): void {
  syncbar.resetState();
  syncbar.show();
  syncbar.setMaxForms(12);
  syncbar.setMaxJobs(40);
  syncbar.setMaxResources(0);
  syncbar.setResourceTitle('Done');
  syncbar.setMaxDatabases(8);

  let step = 0;
  const clock = setInterval(() => {
    step += 1;
    syncbar.setSyncedForms(Math.min(step, 12));
    syncbar.setFormTitle(step < 12 ? `Syncing (#${500 + step}) Site check <${step}>` : 'Done');
    syncbar.setSyncedJobs(step);
    syncbar.setJobTitle(`Syncing (#${2100 + step}) Leaking tap at Harbour Towers`);
    // Step 12 gives ceil(12 / 5) = 3 databases; step 40 gives all 8.
    syncbar.setSyncedDatabases(Math.ceil(step / 5));
    syncbar.setSyncedDatabaseCurrent(step % 5, 5, 'Materials');
    if (step < 40) return;
    clearInterval(clock);
    syncbar.hide();
  }, TICK);
}
