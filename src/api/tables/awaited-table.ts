import { asyncLIB } from '../../core/task-runner';

/**
 * Brings one table that somebody waits for. It ends as soon as the table can't be had, where a
 * synchronisation goes on with its other lists.
 */
export class AwaitedTable extends asyncLIB {
  override timeout = 15 * 60_000;

  giveUp(): void {
    this.stop();
    this.cancel?.({ sub: 'table', timeout: false });
  }
}
