/*
 * Keeps an edit lock on the form entry itself, which `takeLock` sets and `prolongLock` extends for
 * the holder of its token.
 */
import { randomUUID } from 'node:crypto';
import { type Entry, now } from './entries.ts';
import type { Fields } from './types.ts';

const LOCKED_FOR = 120;

interface Lock {
  token: string;
  userName: string;
  until: number;
}

const lockOf = (form: Entry): Lock | undefined => form.lock as Lock | undefined;

/** Gives the worker the lock, or tells who has it. */
export function takeLock(form: Entry, username: string): Fields {
  const held = lockOf(form);
  // Another user's lock counts until it runs out. The same user gets a new lock each time, and the
  // former token stops working.
  const isTaken = held && held.until > now() && held.userName !== username;
  const lock = isTaken
    ? held
    : { token: randomUUID(), userName: username, until: now() + LOCKED_FOR };
  form.lock = lock;
  return {
    hasLock: !isTaken,
    editingToken: isTaken ? '' : lock.token,
    userName: lock.userName,
    expireLeft: Math.min(lock.until - now(), LOCKED_FOR),
  };
}

export function prolongLock(form: Entry, token: unknown): void {
  const lock = lockOf(form);
  // An expired lock can still be prolonged if nobody has replaced it.
  if (lock && lock.token === token) lock.until = now() + LOCKED_FOR;
}
