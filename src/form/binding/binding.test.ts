/*
 * Checks how a field's declared actions become handlers: which events and classes set them off,
 * how long they wait and which pending run gives way to another. One made-up field declares all
 * the cases, and `eventsOf` turns it into entries that are bound before each test and unbound
 * after it. The actions write to the shared `calls`, and fake timers let the tests step through
 * the delays exactly. Only the last test needs real time, since messages between windows don't
 * follow the fake clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { drawNothing, fieldType, silent } from '../fields/field-type';
import { openForm } from '../open-form';
import { eventsOf } from './events';

const calls: string[] = [];
const store = (): void => void calls.push('store');
const search = (): void => void calls.push('search');

const field = fieldType({
  type: 'formText',
  ...silent,
  row: drawNothing,
  cell: drawNothing,
  actions: [
    {
      action: 'filter',
      on: 'keydown',
      at: 'digits',
      // Wrapped in a function because `isDigit` is declared further down and can't be read yet at
      // this point.
      now: (_node: HTMLElement, event: Event): boolean => isDigit(event),
    },
    { action: 'change', on: 'change', at: 'box', records: 'activeElement', run: store },
    { action: 'change', on: 'keyup', at: 'box', as: 'eventKeyup', delay: 500, run: store },
    { action: 'lookup', on: 'keyup touchstart', at: 'lookup other', delay: 750, run: search },
    {
      action: 'link',
      on: 'change',
      at: 'linked',
      key: 'link',
      // With a key of its own, this run neither replaces the others on the same node nor is
      // replaced by them.
      run: (): void => void calls.push('link'),
    },
    { action: 'sketch', message: (data: string): void => void calls.push(data) },
  ],
  members: { lookup: { inLoading: false } },
});
const isDigit = (event: Event): boolean => /\d/.test((event as KeyboardEvent).key);
const events = eventsOf(field);

const node = (className: string): HTMLElement => {
  // Drawn after the handlers were bound, so they have to find the node by its class when the event
  // comes. The class is on the parent, while the tests fire at the input.
  document.body.innerHTML = `<div class="${className}"><input></div>`;
  return document.querySelector('input') as HTMLElement;
};
const fire = (target: HTMLElement, type: string): boolean =>
  target.dispatchEvent(new Event(type, { bubbles: true, cancelable: true }));

beforeEach(() => {
  vi.useFakeTimers();
  calls.length = 0;
  for (const { init } of Object.values(events)) init();
});

afterEach(() => {
  for (const { destroy } of Object.values(events)) destroy();
  vi.useRealTimers();
});

test('a burst runs an action once, with the node that carries the class', () => {
  // The second change at 20 ms starts the wait of 25 ms anew: nothing has run at 44 ms, and one
  // run comes at 45.
  const input = node('box');
  fire(input, 'change');
  vi.advanceTimersByTime(20);
  fire(input, 'change');
  vi.advanceTimersByTime(24);
  expect(calls).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(calls).toEqual(['store']);
  expect(openForm.activeElement).toBe(input.parentElement);
});

test('what was bound later replaces the pending run of its key; other keys run as well', () => {
  const input = node('box lookup linked');
  fire(input, 'keyup');
  vi.advanceTimersByTime(750);
  // The run of `change` was due at 500 ms, but `lookup` hears the same keyup, was bound later and
  // shares its key, so only the search is left.
  expect(calls).toEqual(['search']);

  fire(input, 'keyup');
  // The change replaces the search that the keyup left waiting, while `link` runs beside it.
  fire(input, 'change');
  vi.advanceTimersByTime(1000);
  expect(calls).toEqual(['search', 'store', 'link']);
});

test('an action that answers false refuses the event', () => {
  const input = node('digits');
  const press = (key: string): boolean =>
    input.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));
  // `dispatchEvent` returns false when a handler has prevented the default, which here is the case
  // for "e" only.
  expect([press('7'), press('e')]).toEqual([true, false]);
});

test('a failing action leaves the others at work', () => {
  const broken = eventsOf(
    fieldType({
      type: 'formText',
      ...silent,
      row: drawNothing,
      cell: drawNothing,
      actions: [
        {
          action: 'broken',
          on: 'change',
          at: 'box',
          now: (): never => {
            throw new Error('broken');
          },
        },
      ],
    }),
  );
  // Preventing the default keeps the error, which is expected here, from counting as uncaught in
  // the test run.
  const reported = vi.fn((event: Event) => event.preventDefault());
  window.addEventListener('error', reported, { once: true });
  // Binding everything anew puts the broken handler ahead of the working ones, so its error comes
  // first.
  for (const { destroy } of Object.values(events)) destroy();
  broken.broken?.init();
  for (const { init } of Object.values(events)) init();
  fire(node('box'), 'change');
  vi.advanceTimersByTime(25);
  // The cleanup after each test only knows `events`, so this one is unbound here.
  broken.broken?.destroy();
  expect(reported).toHaveBeenCalled();
  expect(calls).toEqual(['store']);
});

test('after it has been unbound nothing is heard, but a handler bound by hand still works', () => {
  for (const { destroy } of Object.values(events)) destroy();
  const input = node('box');
  fire(input, 'change');
  vi.advanceTimersByTime(1000);
  expect(calls).toEqual([]);

  // The handler doesn't depend on the binding: put on the input itself, and for a click, it still
  // runs after its usual delay.
  input.addEventListener('click', (events.change as unknown as { event: EventListener }).event);
  input.click();
  vi.advanceTimersByTime(25);
  expect(calls).toEqual(['store']);
});

test('messages count when the page sent them itself', async () => {
  vi.useRealTimers();
  const frame = document.createElement('iframe');
  document.body.append(frame);
  const script = frame.contentDocument?.createElement('script') as HTMLScriptElement;
  // The script belongs to the frame's document, so the frame is the sender. Its message is posted
  // first and would show up in `calls` if it counted.
  script.textContent = 'parent.postMessage("from the frame", "*")';
  frame.contentDocument?.body.append(script);
  window.postMessage('from the page');
  await expect.poll(() => calls).toEqual(['from the page']);
});
