/*
 * Checks that pausing, resuming and ending a call reach the members of the shared chains, even
 * when one throws or removes itself while it is called. The chains outlive a test: members that
 * are not deleted stay in them for the next.
 */
import { expect, it } from 'vitest';
import {
  EndCallChain,
  quillavenEndCall,
  quillavenPause,
  quillavenResume,
  ResumeChain,
} from './life-cycle-chains';

it('tells every member, in the order they came, whatever one of them does', () => {
  const heard: string[] = [];
  const reported: unknown[] = [];
  const report = (event: ErrorEvent): void => {
    // `reportError` raises this event on the window; without this call the browser would log the
    // expected failure as uncaught too.
    event.preventDefault();
    reported.push(event.error.message);
  };
  window.addEventListener('error', report);
  ResumeChain.uploads = (state) => heard.push(`uploads ${state}`);
  ResumeChain.broken = () => {
    throw new Error('no map');
  };
  ResumeChain.form = (state) => heard.push(`form ${state}`);

  quillavenPause();
  // Leaves between the two calls, so it hears the pause only, while the broken member stays and is
  // reported twice.
  delete ResumeChain.uploads;
  quillavenResume();

  window.removeEventListener('error', report);
  expect(heard).toEqual(['uploads pause', 'form pause', 'form resume']);
  expect(reported).toEqual(['no map', 'no map']);
});

it('lets a member leave while it is called', () => {
  let calls = 0;
  EndCallChain.note_call = () => {
    calls += 1;
    delete EndCallChain.note_call;
  };
  quillavenEndCall();
  quillavenEndCall();
  expect(calls).toBe(1);
});
