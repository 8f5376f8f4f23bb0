import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { ViewportSize } from 'playwright';
import { expect, inject, test } from 'vitest';
import { serveSite } from '../tools/built-page';
import { newPhone, signIn, touchScreen } from './phone';
import { RandomWalker, randomNumbers, stayInApp, type Worker } from './random-walker';

const MINUTES = Number(process.env.MINUTES ?? 30);
/** `SEED=4711 npm run torture` walks the same way again, first of all. */
const SEED = Number(process.env.SEED ?? Date.now() % 1_000_000);
/** After so many steps a phone is done, and somebody begins on a new one. */
const STEPS = 500;
/** After so many of them people want to be back at the main menu. */
const STRETCH = 50;

const workers: Worker[] = [
  { name: 'sam', password: 'spanner', passcode: '2468' },
  { name: 'mia', password: 'voltage', passcode: '6284' },
];
const sizes = [
  { width: 412, height: 860 },
  { width: 360, height: 640 },
  { width: 820, height: 1180 },
];

/** Walks through the app on a phone and at a company of its own. Gives what went wrong, if anything. */
async function walk(seed: number, end: number): Promise<{ steps: number; finding?: string }> {
  const company = await serveSite(inject('pageFolder'));
  const phone = await newPhone({
    ...touchScreen,
    permissions: seed % 2 ? ['geolocation'] : [],
    geolocation: { latitude: -37.8, longitude: 144.96 },
  });
  const worker = workers[seed % workers.length] as Worker;
  let steps: string[] = [];
  try {
    await phone.page.context().addInitScript(stayInApp);
    await signIn(phone.page, company.address, worker.name, worker.password);
    await phone.page.setViewportSize(sizes[seed % sizes.length] as ViewportSize);
    const walker = new RandomWalker(phone, worker, randomNumbers(seed));
    steps = walker.steps;
    for (let step = 1; step <= STEPS && Date.now() < end; step += 1) {
      await walker.step();
      if (step % STRETCH === 0) await walker.goHome();
    }
    return { steps: steps.length };
  } catch (error) {
    const picture = join(tmpdir(), `random-walk-${seed}.png`);
    await phone.page.screenshot({ path: picture, timeout: 5000 }).catch(() => {});
    const last = steps.filter((step, place) => step !== steps[place - 1]).slice(-40);
    return {
      steps: steps.length,
      finding: `SEED=${seed}, step ${steps.length}, ${picture}\n  ${last.join('\n  ')}\n${error}`,
    };
  } finally {
    await phone.close().catch(() => {});
    await company.close();
  }
}

test(`whatever people tap for ${MINUTES} minutes, the page lives and has a way out`, async () => {
  const end = Date.now() + MINUTES * 60_000;
  const findings: string[] = [];
  let steps = 0;
  for (let seed = SEED; Date.now() < end; seed += 1) {
    const walked = await walk(seed, end);
    steps += walked.steps;
    if (walked.finding) {
      findings.push(walked.finding);
      console.log(walked.finding);
    } else console.log(`SEED=${seed}: ${walked.steps} steps`);
  }
  console.log(`${steps} steps`);
  expect(findings).toEqual([]);
});
