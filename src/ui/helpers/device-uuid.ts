const KEY = 'qlvUuid';

/** Tells the devices of one worker apart. It is made once and kept for good. */
export function getDeviceUuid(): string {
  const kept = localStorage.getItem(KEY);
  if (kept) return kept;
  const made = crypto.randomUUID();
  localStorage.setItem(KEY, made);
  return made;
}
