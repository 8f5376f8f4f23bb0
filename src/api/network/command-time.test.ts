import { expect, test, vi } from 'vitest';

test('no two commands share their time: in one moment, after a restart, with the clock set back', async () => {
  const now = vi.spyOn(Date, 'now').mockReturnValue(5_000_000_000_000);
  const times: number[] = [];
  for (const clock of [5_000_000_000_000, 4_000_000_000_000]) {
    now.mockReturnValue(clock);
    vi.resetModules();
    const { commandTime } = await import('./command-time');
    times.push(commandTime(), commandTime());
  }
  now.mockRestore();
  localStorage.removeItem('lastCommand');
  expect(new Set(times).size).toBe(4);
});
