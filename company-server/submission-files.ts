import { unzipSync } from 'fflate';
import type { Entry } from './entries.ts';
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

interface Answer {
  type: string;
  value?: {
    img?: Record<string, { file: string }>;
    sketch?: { jsonPayload: string; pageData: Record<string, string> };
  };
}

/** The names of a form's media. `kinds` adds up which: 1 for photos, 2 for drawings. */
export function mediaOf({ storeData }: Entry, kinds: number): string[] {
  const answers = Object.values((storeData ?? {}) as Record<string, Record<string, Answer>>);
  return answers.flatMap((instances) =>
    Object.values(instances).flatMap(({ value }) => {
      const photos = Object.values(value?.img ?? {}).map(({ file }) => file);
      const { jsonPayload, pageData = {} } = value?.sketch ?? {};
      const drawing = jsonPayload ? [jsonPayload, ...Object.values(pageData)] : [];
      return [...(kinds & 1 ? photos : []), ...(kinds & 2 ? drawing : [])];
    }),
  );
}
