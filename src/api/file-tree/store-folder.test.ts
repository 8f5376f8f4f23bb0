/*
 * Runs each selection over the same sample folder and compares the names it returns, order
 * included. A changed name pattern or selection row therefore shows up as a different list.
 */
import { expect, test } from 'vitest';
import { type Selection, selectFiles } from './store-folder';

/**
 * The drawn page and the annotated photo lie beside their markers, so only `listed` takes them.
 * `gone.m4a.synced` is a marker whose file is gone, and no selection takes it.
 */
const FOLDER = `.nomedia .image-list data.json data.json.synced dump.json dump2.json
  data.1700000000123.json error.data.1700000000123.json notes.json plan.zip
  41.0.canvas.1700000000.json 41.0.page.9f86d0.1700000000.png 41.0.page.9f86d0.1700000000.png.synced
  1700000000.12.1.0.jpg annotate.1700000000.12.1.0.jpg annotate.1700000000.12.1.0.jpg.synced
  gone.m4a.synced`.split(/\s+/);

const selected: Record<Selection, string> = {
  listed: `41.0.page.9f86d0.1700000000.png 1700000000.12.1.0.jpg annotate.1700000000.12.1.0.jpg`,
  background: '41.0.canvas.1700000000.json 1700000000.12.1.0.jpg',
  again: 'data.json 41.0.canvas.1700000000.json 1700000000.12.1.0.jpg',
  packed: `.nomedia .image-list data.json data.json.synced dump.json dump2.json
    data.1700000000123.json error.data.1700000000123.json notes.json plan.zip
    41.0.canvas.1700000000.json 1700000000.12.1.0.jpg`,
};

test.each(Object.entries(selected))('%s', (selection, names) => {
  const files = selectFiles(
    selection as Selection,
    FOLDER.map((name) => ({ name })),
  );
  expect(files.map(({ name }) => name)).toEqual(names.split(/\s+/));
});
