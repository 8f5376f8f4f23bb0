import { unzipSync } from 'fflate';
import type { SampleCompany } from './types.ts';

/** A file of a form that was sent in: by itself, or out of the archive in which the form came. */
export async function fileOfSubmission(
  { stored }: SampleCompany,
  id: unknown,
  name: string,
): Promise<Uint8Array<ArrayBuffer> | undefined> {
  const single = stored.findLast((file) => file.name === `${id}/${name}`);
  if (single) return bytesOf(single.content);
  const archive = stored.findLast((file) => file.name === `${id}.zip`);
  if (!archive) return undefined;
  const files = Object.entries(unzipSync(await bytesOf(archive.content)));
  const [, content] = files.find(([path]) => path.split('/').pop() === name) ?? [];
  return content && new Uint8Array(content);
}

const bytesOf = async (content: Blob): Promise<Uint8Array<ArrayBuffer>> =>
  new Uint8Array(await content.arrayBuffer());
