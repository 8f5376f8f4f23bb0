import { openPdf, type Pdf } from './pdf';
import './printer.css';

/** Dots for each point: 180 to the inch. */
const SCALE = 2.5;

/** The phone's printers. A test or a native container puts its own function in place. */
export const printer = {
  /** Prints a PDF without a border. `name` is what the printer's list of jobs says. */
  async print(file: Blob, name: string): Promise<void> {
    const pdf = await openPdf(file);
    try {
      show(await sheetsOf(pdf));
    } finally {
      pdf.close();
    }
    const { title } = document;
    document.title = name;
    window.print();
    document.title = title;
  },
};

/** Not every browser can print a PDF that it shows; all of them print pictures. */
async function sheetsOf(pdf: Pdf): Promise<HTMLImageElement[]> {
  const sheets: HTMLImageElement[] = [];
  for (let number = 1; number <= pdf.pageCount; number += 1) {
    const canvas = await (await pdf.page(number)).draw(SCALE);
    const picture = await new Promise<Blob | null>((drawn) =>
      canvas.toBlob(drawn, 'image/jpeg', 0.9),
    );
    if (!picture) throw new Error(`Page ${number} can't be drawn.`);
    const sheet = new Image();
    sheet.src = URL.createObjectURL(picture);
    await sheet.decode();
    sheets.push(sheet);
  }
  return sheets;
}

/** Some phones read the page only after `print` has returned, so the sheets stay until the next ones come. */
function show(sheets: HTMLImageElement[]): void {
  const before = document.querySelector('.print-sheets');
  for (const { src } of before?.querySelectorAll('img') ?? []) URL.revokeObjectURL(src);
  before?.remove();
  const element = document.createElement('div');
  element.className = 'print-sheets';
  element.append(...sheets);
  document.body.append(element);
}
