/*
 * Runs the repair tools of the settings tabs and reports how they fare. Progress texts are written
 * to the status elements in the document, while the state of a log upload lives in `logs` and is
 * drawn again whenever its event fires. A tab must be in the document before followRepairTools is
 * called, because showLogs searches the document and not the tab.
 */
import { rebuild } from '../../api/db/layout/rebuild';
import { cleanFiles } from '../../api/repair/clean-files';
import { askAndClear } from '../../api/repair/clear-data';
import { logs } from '../../api/repair/submit-logs';
import { on, preloader } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';

/** Every tab that is on show, so that it doesn't matter from which one a tool was started. */
function tell(text: string): void {
  for (const status of document.querySelectorAll('.settings-status')) status.textContent = text;
}

function showLogs(): void {
  const { isRunning, text } = logs.state;
  for (const button of document.querySelectorAll('.settings-logs'))
    button.textContent = isRunning ? 'Abort' : 'Submit Logs';
  tell(text);
}

// Bound once for the module's life, so an upload that outlasts its tab still shows in the next
// one.
window.addEventListener('logs.changed', showLogs);

export function followRepairTools(tab: HTMLElement): void {
  if (!tab.querySelector('.settings-tools')) return;
  // Comes before showLogs, which would otherwise draw the outcome of an earlier upload.
  logs.forgetOutcome();
  showLogs();
  on(tab, 'click', '.settings-clean', clearFiles);
  on(tab, 'click', '.settings-logs', submitLogs);
  on(tab, 'click', '.settings-clear', () => void askAndClear());
  on(tab, 'click', '.settings-rebuild', rebuildTables);
}

export async function clearFiles(): Promise<void> {
  tell('Cleaning up files...');
  try {
    await cleanFiles((percent) => tell(`Cleaning up files...${percent}%`));
    tell('Finished Cleaning Files');
  } catch (failure) {
    tell((failure as Error).message);
  }
}

export async function submitLogs(): Promise<void> {
  // One button does both: during an upload it reads "Abort", and a click stops it.
  if (logs.state.isRunning) {
    logs.abort();
    window.alert('Upload has been aborted.');
    return;
  }
  const notes = document.querySelector<HTMLTextAreaElement>('.settings-notes');
  // Without success the notes stay in their box for another try.
  if (!(await logs.submit(notes?.value ?? ''))) return;
  if (notes) notes.value = '';
  window.alert('Successfully submitted log data for review.');
}

async function rebuildTables(): Promise<void> {
  const done = preloader.show();
  try {
    await rebuild.promise();
  } catch {
    return; // The worker has been told of each table that couldn't be rebuilt.
  } finally {
    // Runs on the early return too, so the preloader ends in either case.
    done();
  }
  void dialogs.alert(
    "Tables have been rebuilt, if problem persists please use 'Clear Quillaven' button instead.",
  );
}
