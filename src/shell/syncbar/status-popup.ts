/*
 * Shows the sync areas in a popup that is drawn from the shared area records whenever draw is
 * called. The popup keeps no figures of its own: opening it draws the current state at once, and
 * drawing does nothing while it is closed.
 */
import { type Area, percentageOf } from '../../api/sync-state/area';
import type { AreaName } from '../../api/sync-state/progress';
import type { Popup } from '../../page-kit';
import { generatePopup } from '../popups/generic-popup';
import './tSyncPage.hbs';

/** How far a synchronisation is: a ring for each area and, under it, what is being brought. */
export class StatusPopup {
  private popup?: Popup;

  constructor(private readonly areas: Readonly<Record<AreaName, Area>>) {}

  get isOpen(): boolean {
    // A popup that has left the page by any way counts as closed, so open can make a new one.
    return this.popup?.element.isConnected ?? false;
  }

  open(): void {
    if (this.isOpen) return;
    this.popup = generatePopup('syncPage', 'Sync Status', 'tSyncPage', {
      formTitle: this.areas.form.title,
      jobTitle: this.areas.job.title,
      resourceTitle: this.areas.resource.title,
      databaseTitle: this.areas.database.title,
    });
    this.draw();
  }

  close(): void {
    this.popup?.close();
  }

  draw(): void {
    for (const name of Object.keys(this.areas) as AreaName[]) this.drawArea(name);
  }

  private drawArea(name: AreaName): void {
    if (!this.isOpen) return;
    // The selector is joined on as it is: '-circle' gives `#progress-form-circle`, while ' text'
    // with its space finds a text element inside `#progress-form`.
    const part = (selector: string): Element | null | undefined =>
      this.popup?.element.querySelector(`#progress-${name}${selector}`);
    const area = this.areas[name];
    const percentage = area.checked ? percentageOf(area) : 0;
    // The ring is as long as 100; the offset leaves what is done.
    part('-circle')?.setAttribute('stroke-dashoffset', String(100 - percentage));
    part(' text')?.replaceChildren(`${percentage}%`);
    part('-footer')?.replaceChildren(area.title);
  }
}
