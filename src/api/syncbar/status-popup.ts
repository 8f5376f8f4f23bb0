import type { Popup } from '../../page-kit';
import { type Area, percentageOf } from './area';

export type AreaName = 'form' | 'job' | 'resource' | 'database';

/** How far a synchronisation is: a ring for each area and, under it, what is being brought. */
export class StatusPopup {
  private popup?: Popup;

  constructor(private readonly areas: Readonly<Record<AreaName, Area>>) {}

  get isOpen(): boolean {
    return this.popup?.element.isConnected ?? false;
  }

  open(): void {
    if (this.isOpen) return;
    this.popup = window.generatePopup?.('syncPage', 'Sync Status', 'tSyncPage', {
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

  drawArea(name: AreaName): void {
    if (!this.isOpen) return;
    const part = (selector: string): Element | null | undefined =>
      this.popup?.element.querySelector(`#progress-${name}${selector}`);
    const percentage = percentageOf(this.areas[name]);
    // The ring is as long as 100; the offset leaves what is done.
    part('-circle')?.setAttribute('stroke-dashoffset', String(100 - percentage));
    part(' text')?.replaceChildren(`${percentage}%`);
    part('-footer')?.replaceChildren(this.areas[name].title);
  }
}
