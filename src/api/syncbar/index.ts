import { newArea, overallPercentage, percentageOf } from './area';
import { type ProgressStrip, showProgressStrip } from './progress-strip';
import { type AreaName, StatusPopup } from './status-popup';

const areas = { form: newArea(), job: newArea(), resource: newArea(), database: newArea() };
const popup = new StatusPopup(areas);
let strip: ProgressStrip | undefined;
let isDrawn = true;

/** Many changes come within one frame. */
function redraw(): void {
  if (!isDrawn) return;
  isDrawn = false;
  requestAnimationFrame(() => {
    isDrawn = true;
    const percentage = overallPercentage(Object.values(areas));
    if (percentage !== undefined) strip?.draw(percentage);
    popup.draw();
  });
}

const setMax = (name: AreaName) => (count: number) => {
  Object.assign(areas[name], { max: count, checked: true });
  redraw();
};

const setSynced = (name: AreaName) => (count: number) => {
  areas[name].synced = count;
  redraw();
};

const setTitle = (name: AreaName) => (text: string) => {
  areas[name].title = text;
  popup.drawArea(name);
};

const setDatabaseTitle = setTitle('database');

/** The bar and the popup that tell how far a synchronisation is, as `quillaven.api.syncbar`. */
export const syncbar = {
  show(): void {
    strip ??= showProgressStrip(() => popup.open());
  },
  hide(): void {
    strip?.close();
    strip = undefined;
  },
  /** Nothing is known yet of what is about to come. */
  resetState(): void {
    for (const area of Object.values(areas)) Object.assign(area, newArea('Checking...'));
    // The last synchronisation may have left it, when the line broke.
    strip?.draw(0);
    redraw();
  },
  isModalOpen: (): boolean => popup.isOpen,
  closeModal: (): void => popup.close(),

  setMaxForms: setMax('form'),
  setMaxJobs: setMax('job'),
  setMaxResources: setMax('resource'),
  setMaxDatabases: setMax('database'),
  setSyncedForms: setSynced('form'),
  setSyncedJobs: setSynced('job'),
  setSyncedResources: setSynced('resource'),
  setSyncedDatabases: setSynced('database'),
  setFormTitle: setTitle('form'),
  setJobTitle: setTitle('job'),
  setResourceTitle: setTitle('resource'),
  setDatabaseTitle,
  /** The table that is being brought, and how much of it is there. */
  setSyncedDatabaseCurrent(done: number, total: number, table: string): void {
    setDatabaseTitle(`Syncing ${table} (${percentageOf({ max: total, synced: done })}%)`);
  },
};
