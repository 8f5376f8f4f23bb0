/*
 * Turns a field type's table of actions into objects that are switched on with `init` and off with
 * `destroy`. Lines with the same action name are merged into one object, which also offers the
 * handler and `exec` for direct calls. Each handler checks whether the form can only be read,
 * records the node if asked, then acts at once or through the debouncing `exec`.
 */
import type { Action, FieldType } from '../fields/field-type';
import { openForm } from '../open-form';
import { bind, type Handler, ofOwnMessages, unbind } from './delegation';
import { exec } from './exec';

interface Bound {
  init(): void;
  destroy(): void;
}

/** `events.<type>` of a field type: its actions by name, as others call them. */
export type EventsOf<Lines extends readonly Action[], Members> = {
  [Name in Lines[number]['action']]: Bound &
    BoundLines<Extract<Lines[number], { action: Name }>> &
    (Name extends keyof Members ? Members[Name] : unknown);
};

type BoundLines<Line> = { [As in HandlerName<Line>]: Handler } & RunOf<Line>;
type HandlerName<Line> = Line extends { as: infer As extends string } ? As : 'event';
type RunOf<Line> = Runs<Line> extends never ? unknown : { exec: Runs<Line>['run'] };
type Runs<Line> = Extract<Line, { run: unknown }>;

/** The actions of a field type, made from its table. */
export function eventsOf({ actions = [], members = {} }: FieldType): Record<string, Bound> {
  const events: Record<string, Bound> = {};
  for (const name of new Set(actions.map(({ action }) => action))) {
    const lines = actions.filter(({ action }) => action === name);
    // Writes into the object from `members` itself, so whoever holds that object sees the made
    // members too. A made member replaces one of the same name.
    events[name] = Object.assign(members[name] ?? {}, boundLines(lines));
  }
  return events;
}

function boundLines(lines: Action[]): Bound {
  const handlers: Record<string, unknown> = {};
  const links: Bound[] = [];
  for (const line of lines) {
    if (line.run) handlers.exec ??= line.run;
    if (line.message) {
      const { message } = line;
      const listener = ofOwnMessages((data) => openForm.readOnly || message(data));
      handlers.message = message;
      links.push({
        init: () => window.addEventListener('message', listener),
        destroy: () => window.removeEventListener('message', listener),
      });
    }
    const { on, at } = line;
    if (!on || !at) continue;
    // One function serves both closures below, because `unbind` finds a binding by the identity of
    // its handler.
    const handler = handlerOf(line);
    handlers[line.as ?? 'event'] ??= handler;
    links.push({
      init: () => bind(on, at, handler),
      destroy: () => unbind(on, at, handler),
    });
  }
  return {
    ...handlers,
    init(): void {
      for (const { init } of links) init();
    },
    destroy(): void {
      for (const { destroy } of links) destroy();
    },
  };
}

const handlerOf =
  ({ records, now, run, delay, key, reads }: Action): Handler =>
  (event, node = event.currentTarget as HTMLElement) => {
    if (openForm.readOnly && !reads) return;
    if (records) openForm[records] = node;
    // The result is handed back so that `false` reaches `deliver`, which then prevents the
    // default. A debounced `run` comes too late for that.
    if (now) return now(node, event);
    if (run) exec(node, run, delay, key);
  };
