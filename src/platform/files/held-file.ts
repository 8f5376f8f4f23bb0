/** Phones have no memory for films. */
const MOST_HELD = 32 * 1024 * 1024;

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

/** A file that waits until people go on. The page reads it at once: these bytes are its own. */
export class HeldFile {
  private readonly bytes?: Promise<ArrayBuffer | undefined>;

  constructor(private readonly file: File) {
    if (file.size <= MOST_HELD) this.bytes = file.arrayBuffer().catch(() => undefined);
  }

  /** Made anew each time, as the phone may have taken the last one. Rejects with words for people. */
  async get(): Promise<File> {
    const bytes = await this.bytes;
    if (bytes) return new File([bytes], this.file.name, { type: this.file.type });
    await refuseLost(this.file);
    return this.file;
  }
}
