/**
 * Phones that are short of memory end the storage of a page in the background, and every file and blob with it,
 * also those that the page has made. Browsers then send and write nothing in their place, without a word; only
 * reading them fails. What is lost stays lost, so whoever asks last knows that all of it was there.
 */
export async function refuseLost(content: Blob): Promise<void> {
  try {
    await content.slice(0, 1).arrayBuffer();
  } catch {
    throw new Error('The file can no longer be read. Please choose it again.');
  }
}
