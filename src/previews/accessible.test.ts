/*
 * Opens the listed previews one after another and lets axe look for accessibility violations in
 * the page. The sample company and its clients are stored once, before the first test; popups and
 * the preloader are cleared before each one, since all tests share one document. A test waits
 * until the page has settled, because axe judges what is drawn at that moment.
 */
import axe, { type RunOptions } from 'axe-core';
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { openPopups, preloader } from '../page-kit';
import { sampleCompany } from '../testing/company';
import { freshDevice } from '../testing/device';
import { setEnvironment } from '../ui/adapters/adapter';
import { storeSampleClients } from './clients';
import { components } from './components';
import { examples } from './examples';
import { initFramework7, openView, testView } from './gallery';

beforeAll(async () => {
  freshDevice();
  await sampleCompany();
  setEnvironment('test');
  await storeSampleClients();
  initFramework7();
});
beforeEach(() => {
  preloader.hide();
  for (const popup of openPopups()) popup.close();
});

/** Drawings are for the eye, and stand in frames with pages of their own. */
const isForReaders = (key: string): boolean => !/^(Sketches|Promises)\//.test(key);
/**
 * Keys look like "Lists/Tiles"; those that begin with "Sketches/" or "Promises/" drop out.
 */
const keys = [testView, examples, components].flatMap(Object.keys).filter(isForReaders);

const standard: RunOptions = {
  runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'],
  // It takes a count and the word below it for one word.
  rules: { 'label-content-name-mismatch': { enabled: false } },
};

/**
 * Milliseconds without an added or removed node after which the page counts as settled.
 */
const QUIET = 60;

/** Until nothing more comes into the page, and nothing that comes is still pale. */
async function drawn(): Promise<void> {
  let changes: MutationObserver | undefined;
  await new Promise<void>((resolve) => {
    let quiet: ReturnType<typeof setTimeout>;
    const waitOn = (): void => {
      clearTimeout(quiet);
      quiet = setTimeout(resolve, QUIET);
    };
    // Each change of nodes restarts the countdown. Changes of attributes or text alone don't, as
    // they are not observed.
    changes = new MutationObserver(waitOn);
    changes.observe(document.body, { childList: true, subtree: true });
    // Starts the first countdown, or a page that never changes would leave the promise pending.
    waitOn();
  });
  changes?.disconnect();
  for (const animation of document.getAnimations()) {
    // An endless animation, such as a spinner, has an infinite end time, and finish() would throw
    // on it.
    if (Number.isFinite(animation.effect?.getComputedTiming().endTime)) animation.finish();
  }
}

test.each(keys)('%s can be read aloud, and by weak eyes', async (key) => {
  openView(key);
  await drawn();
  const { violations } = await axe.run({ exclude: ['.view-left'] }, standard);
  // Flattened to "rule: markup" strings, so that a failure prints the offending elements
  // themselves.
  expect(violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))).toEqual(
    [],
  );
});
