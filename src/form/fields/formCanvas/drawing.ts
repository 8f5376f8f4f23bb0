/** What a sketch field holds: the sketch tool's document and a picture of each page, or a classic drawing. */
import { exists } from '../../../api/file-tree/data-files';
import { paths } from '../../../api/file-tree/paths';
import { currentOpening, type Opening, serverIDOf } from '../../../api/formsync/opening';
import { unixTime } from '../../../core/unix-time';
import { type Id, isOn } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { digest } from '../../../platform/digest';
import { pageAddress } from '../../../platform/files/page-address';
import { attribute } from '../../../shell/template-helpers';
import { containerOf } from '../../instances/containers';
import { answerOf, findMedium, lockAnswer, writeMedium } from '../../media';
import { openForm } from '../../open-form';
import type { Instance, RepeatIndex } from '../../types';
import { tellDrawingNotKept } from './not-kept';

export interface Drawing {
  sketch?: {
    /** The name of the document's file, or the document itself. */
    jsonPayload: unknown;
    /** The names of the pictures by their pages. */
    pageData?: Record<string, string>;
  };
  data?: ClassicDrawing;
}

export interface ClassicDrawing {
  layers?: { key: string; name: string }[];
  legend?: unknown;
}

export const drawingOf = ({ id, repeatedCount }: Instance): Drawing =>
  (openForm.getValue(id, repeatedCount) || {}) as Drawing;

export interface SketchMessage {
  type: string;
  event: string;
  data: {
    formData: { objectId: Id; repeatedIndex: RepeatIndex };
    formSketch: { canvas: unknown; pageData: Record<string, { pngData: BlobPart }> };
  };
}

/** People wait for the document before they can draw. */
const FETCH_WITHIN = 30_000;

let lastSave = 0;

/** Keeps a sketch in new files. The answer goes on showing the old one until the last of them is written. */
export function saveSketch({ formData, formSketch }: SketchMessage['data']): Promise<void> {
  const opening = currentOpening();
  const instance = { id: formData.objectId, repeatedCount: formData.repeatedIndex };
  const stem = `${instance.id}.${instance.repeatedCount}`;
  return lockAnswer(instance, async () => {
    lastSave = Math.max(unixTime(), lastSave + 1);
    const jsonPayload = `${stem}.canvas.${lastSave}.json`;
    const pageData: Record<string, string> = {};
    try {
      await writeMedium(opening.storeID, jsonPayload, JSON.stringify(formSketch.canvas));
      for (const [page, { pngData }] of Object.entries(formSketch.pageData)) {
        const name = `${stem}.page.${await digest('sha256', page)}.${lastSave}.png`;
        await writeMedium(opening.storeID, name, new Blob([pngData]));
        pageData[page] = name;
      }
    } catch (error) {
      tellDrawingNotKept(error);
      return;
    }
    const answer = !opening.signal.aborted && answerOf(instance);
    if (!answer) return;
    answer.value = { version: '2', changes: true, sketch: { jsonPayload, pageData } };
    openForm.saveForm();
    const container = containerOf(instance.id, instance.repeatedCount);
    if (container) await showCanvas(container);
  });
}

/** The document to go on with; nothing for a new drawing. */
export async function getFormSketchData(
  id: Id,
  repeatedCount: RepeatIndex,
): Promise<{ jsonPayload: unknown } | undefined> {
  const { sketch } = drawingOf({ id, repeatedCount });
  if (typeof sketch?.jsonPayload !== 'string') return sketch;
  const opening = currentOpening();
  const name = sketch.jsonPayload;
  const document =
    (await keptDocument(opening, name).catch(() => undefined)) ??
    (await fetchDocument(opening, name).catch(() => undefined));
  return document ? { jsonPayload: document } : undefined;
}

async function keptDocument({ storeID }: Opening, name: string): Promise<unknown> {
  const file = await exists(paths.dir.formID(storeID), name);
  return file && JSON.parse(await file.text());
}

async function fetchDocument(opening: Opening, name: string): Promise<unknown> {
  if (isOn(quillavenState.offlineMode)) return undefined;
  const signal = AbortSignal.timeout(FETCH_WITHIN);
  const reply = await fetch(paths.url.upload(await serverIDOf(opening), name), { signal });
  return reply.ok ? reply.json() : undefined;
}

/** Shows the pages of a sketch in its field, if the field has room for them. */
export async function showCanvas(node: Element): Promise<void> {
  const container = openForm.getContainer(node);
  const view = container?.querySelector('.formCanvas-view-container');
  if (!container || !view) return;
  const instance = openForm.getElement(container);
  const { sketch } = drawingOf(instance);
  const opening = currentOpening();
  const names = Object.values(sketch?.pageData ?? {});
  const pages = await Promise.all(names.map((name) => findMedium(opening, name)));
  if (drawingOf(instance).sketch !== sketch) return;

  const loading = new AbortController();
  const images = pages.map((page) =>
    typeof page === 'string' ? page : pageAddress(page, loading.signal),
  );
  view.innerHTML = formCanvas_display({ images });
  await Promise.allSettled([...view.querySelectorAll('img')].map((image) => image.decode()));
  loading.abort();
}

/** Template helper: the pages of a sketch, one box each. */
export const formCanvas_display = ({ images }: { images?: string[] }): string =>
  (images ?? [])
    .map(
      (address) =>
        `<div class="formCanvas-img-display"><img ${attribute('src', address)} alt=""></div>`,
    )
    .join('');
