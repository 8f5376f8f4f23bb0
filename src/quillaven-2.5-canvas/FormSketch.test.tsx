import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test } from 'vitest';
import { FormSketch, type FormSketchInterface, type FormSketchProps } from '.';

/** Shows the editor until the test ends, and gives its handle once it is ready. */
async function openSketch(options: FormSketchProps = {}): Promise<FormSketchInterface> {
  const slot = document.createElement('div');
  document.body.append(slot);
  const root = createRoot(slot);
  onTestFinished(() => {
    root.unmount();
    slot.remove();
  });
  return new Promise((resolve) => {
    root.render(<FormSketch {...options} onMount={resolve} />);
  });
}

test('a page is exported cut to its sheet', async () => {
  const sketch = await openSketch({ width: 1000, height: 700 });
  const picture = (await sketch.exportPng()) as Blob;
  const { width, height } = await createImageBitmap(picture);
  expect([width, height]).toEqual([1008, 704]);
});
