import { existsSync, readFileSync } from 'node:fs';

const contentTypes: Record<string, string> = {
  jpg: 'image/jpeg',
  json: 'application/json',
  pdf: 'application/pdf',
  png: 'image/png',
};

export const fileResponse = (name: string, content: Uint8Array<ArrayBuffer>): Response => {
  const type = contentTypes[name.split('.').pop() ?? ''] ?? 'application/octet-stream';
  return new Response(content, { headers: { 'Content-Type': type } });
};

export const readSample = (name: string): Buffer<ArrayBuffer> =>
  readFileSync(new URL(`./files/${name}`, import.meta.url));

/** A file of the sample company by its name. */
export function sampleFile(name: string): Response | undefined {
  const isName = /^[\w-]+\.\w+$/.test(name);
  const isThere = isName && existsSync(new URL(`./files/${name}`, import.meta.url));
  return isThere ? fileResponse(name, readSample(name)) : undefined;
}
