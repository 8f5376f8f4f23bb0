/*
 * Times a save of a long form with 40 photos in its folder, and the longest stretch for which that
 * save holds up the page. Both floors write just the serialized answers to a file. The new
 * record's id and folder go into openForm before the first save, and the photos lie in that same
 * folder.
 */
import { saved } from '../src/api/db/form/saved';
import { dataFiles, inFolder, writeFile } from '../src/api/file-tree/data-files';
import { openForm } from '../src/form/open-form';
import { openLongForm } from './long-form';
import { row, time } from './row';

const PHOTOS = 40;
/**
 * Random bytes don't compress, and 60,000 stays under the 65,536 that one call of getRandomValues
 * may fill.
 */
const PHOTO = new Blob([crypto.getRandomValues(new Uint8Array(60_000))]);

await openLongForm();
const { insertID, timestamp: folder } = await saved.new.promise(null, 900, 1, 0);
Object.assign(openForm, { formSaveID: insertID, storeID: folder });
for (let photo = 0; photo < PHOTOS; photo++) await writeFile(folder, `${photo}.jpg`, PHOTO);
for (const { id, value } of Object.values(openForm.storeData).flatMap(Object.values)) {
  if (value?.text === '') value.text = `Valve ${id} is tight and doesn’t drip.`;
}

const save = (): Promise<void> => new Promise((resolve) => openForm.save(resolve, false, false));
const write = (): Promise<void> =>
  dataFiles.write(inFolder(folder, 'plain'), openForm.getSerializedFormData());

row({
  name: `A save of 500 answers with ${PHOTOS} photos`,
  unit: 'ms',
  measure: () => time(save),
  floor: { name: 'the same answers written', measure: () => time(write) },
});

/** The longest that the page didn't get to paint or to hear a key. */
async function longestBlock(work: () => Promise<void>): Promise<number> {
  const channel = new MessageChannel();
  let longest = 0;
  let last = performance.now();
  // Each message sends the next, so a gap between two is time in which the thread was taken:
  // messages at 10, 12 and 62 ms give 50.
  channel.port1.onmessage = () => {
    const now = performance.now();
    longest = Math.max(longest, now - last);
    last = now;
    channel.port2.postMessage(null);
  };
  channel.port2.postMessage(null);
  await work();
  // Ends the exchange, which would otherwise keep itself going after the measurement.
  channel.port1.close();
  return longest;
}

row({
  name: 'The longest that a key waits for it',
  unit: 'ms',
  measure: () => longestBlock(save),
  floor: { name: 'while they are written', measure: () => longestBlock(write) },
});
