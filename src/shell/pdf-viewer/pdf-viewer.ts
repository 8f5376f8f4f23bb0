import { log_error } from '../../api/base/log-error';
import { find, letZoom, openPopup } from '../../page-kit';
import { openPdf, type Pdf } from '../../platform/pdf';
import './pdf-viewer.css';
import tPdfViewer from './tPdfViewer.hbs';

/** People look closer at twice the size; wider pictures cost more memory than a phone has. */
const CLOSER = 2;
const WIDEST = 2400;

/** Shows a PDF over the page. Rejects when the file can't be read. */
export async function showPdf(file: Blob, title: string): Promise<void> {
  const pdf = await openPdf(file);
  const { width, height } = await pdf.page(1);
  const pages = Array.from({ length: pdf.pageCount }, (_, index) => index + 1);
  const { element, closed } = openPopup(tPdfViewer({ title, pages }));
  const sheets = [...element.querySelectorAll<HTMLElement>('.pdf-page')];
  // Until a page is drawn it is taken to be as high as the first.
  for (const sheet of sheets) sheet.style.aspectRatio = `${width} / ${height}`;
  const drawing = drawWhatIsNear(pdf, find(element, '.page-content'), sheets);
  void closed.then(() => {
    drawing.disconnect();
    pdf.close();
  });
}

/** Only the pages around the screen are kept as pictures. */
function drawWhatIsNear(
  pdf: Pdf,
  content: HTMLElement,
  sheets: readonly HTMLElement[],
): IntersectionObserver {
  const near = new Set<Element>();
  const draw = async (sheet: HTMLElement): Promise<void> => {
    const page = await pdf.page(Number(sheet.dataset.page));
    if (!near.has(sheet)) return;
    sheet.style.aspectRatio = `${page.width} / ${page.height}`;
    const pixels = Math.min(sheet.clientWidth * devicePixelRatio * CLOSER, WIDEST);
    const canvas = await page.draw(pixels / page.width);
    if (!near.has(sheet)) return;
    letZoom(canvas);
    sheet.replaceChildren(canvas);
  };
  const watch = new IntersectionObserver(
    (changes) => {
      for (const { target, isIntersecting } of changes) {
        if (isIntersecting) {
          near.add(target);
          draw(target as HTMLElement).catch(log_error);
        } else {
          near.delete(target);
          target.replaceChildren();
        }
      }
    },
    { root: content, rootMargin: '100% 0px' },
  );
  for (const sheet of sheets) watch.observe(sheet);
  return watch;
}
