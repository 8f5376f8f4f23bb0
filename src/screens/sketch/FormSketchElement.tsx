import { type ReactElement, useEffect, useState } from 'react';
import { waitForAnswer } from '../../api/network/wait-for-answer';
import { isOn } from '../../core/values';
import { openForm } from '../../form/open-form';
import {
  FormSketch,
  type FormSketchInterface,
  type FormSketchProps,
  type SketchDocument,
  UnreadableSketch,
} from '../../quillaven-2.5-canvas';
import { handOver } from './hand-over';
import { type FieldInstance, type HostProps, picturesOf, screenStyle, useHost } from './host';

interface Stored {
  document?: SketchDocument;
  /** The field has a drawing, but neither the device nor the server can give it now. */
  isOutOfReach: boolean;
}

/** Edits the drawing of a sketch field. */
export function FormSketchElement({ field, close }: HostProps): ReactElement | null {
  const [stored, setStored] = useState<Stored | null>(null);
  useEffect(() => void readDrawing(field).then(setStored), [field]);
  useEffect(keepPageStill, []);
  const host = useHost(close, (sketch) => saveDrawing(field, sketch));

  if (!stored) return null;
  if (stored.isOutOfReach) return <UnreadableSketch screenStyle={screenStyle} onExit={close} />;
  const { document: canvasData } = stored;
  return <FormSketch {...sheetOptions(field)} {...host} canvasData={canvasData} />;
}

/** Until the editor goes, however it does. */
function keepPageStill(): () => void {
  const { style } = document.body;
  const { overflow } = style;
  style.overflow = 'hidden';
  return () => {
    style.overflow = overflow;
  };
}

async function readDrawing({ objectId, repeatedIndex }: FieldInstance): Promise<Stored> {
  const { getFormSketchData } = openForm.objects.formCanvas;
  const reading = waitForAnswer(getFormSketchData(objectId, repeatedIndex), 'Loading drawing...');
  const data = await reading.catch(() => undefined);
  const document = data?.jsonPayload as SketchDocument | undefined;
  const answer = openForm.getValue(objectId, repeatedIndex) as { sketch?: object } | undefined;
  return { document, isOutOfReach: !document && Boolean(answer?.sketch) };
}

/** What the field doesn't say is as the editor has it. */
function sheetOptions({ objectId }: FieldInstance): FormSketchProps {
  const { width, height, displayGrid } =
    openForm.objects.formCanvas.getFormSketchSettings(objectId);
  return {
    width: Number(width) || undefined,
    height: Number(height) || undefined,
    displayGrid: displayGrid === undefined ? undefined : isOn(displayGrid),
  };
}

/** Pages without anything on them have no picture, and stay in the document. */
async function saveDrawing(formData: FieldInstance, sketch: FormSketchInterface): Promise<void> {
  const canvas = sketch.exportJson();
  const pageData = await picturesOf(sketch, canvas, async ({ id: page }) => ({
    pngData: await sketch.exportPng({ page }),
  }));
  await handOver('form-sketch-data', { formData, formSketch: { pageData, canvas } });
}
