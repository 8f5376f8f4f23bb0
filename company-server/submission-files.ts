import { unzipSync } from 'fflate';
import type { SampleCompany } from './types.ts';

/** A file of a form as it came last: by itself, or in the archive of the whole form. */
export async function fileOfSubmission(
  { stored }: SampleCompany,
  id: unknown,
  name: string,
): Promise<Uint8Array<ArrayBuffer> | undefined> {
  for (const file of stored.toReversed()) {
    if (file.name === `${id}/${name}`) return bytesOf(file.content);
    if (file.name !== `${id}.zip`) continue;
    const files = Object.entries(unzipSync(await bytesOf(file.content)));
    const [, content] = files.find(([path]) => path.split('/').pop() === name) ?? [];
    if (content) return new Uint8Array(content);
  }
  return undefined;
}

const bytesOf = async (content: Blob): Promise<Uint8Array<ArrayBuffer>> =>
  new Uint8Array(await content.arrayBuffer());
