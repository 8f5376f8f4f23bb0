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

const isThere = (name: string): boolean =>
  /^[\w-]+\.\w+$/.test(name) && existsSync(new URL(`./files/${name}`, import.meta.url));

/** A file of the sample company by its name. */
export const sampleFile = (name: string): Response | undefined =>
  isThere(name) ? fileResponse(name, readSample(name)) : undefined;

/** A layer of an older sketch: "5.0.0.key.base64.png" holds the address of a picture as text. */
export function sampleLayer(name: string): Response | undefined {
  const picture = name.replace(/^.*\.([\w-]+)\.base64\.png$/, '$1.png');
  if (picture === name || !isThere(picture)) return undefined;
  return new Response(`data:image/png;base64,${readSample(picture).toString('base64')}`);
}
