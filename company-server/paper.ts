import { createRequire } from 'node:module';
import { buffer } from 'node:stream/consumers';
import { company } from './sample/company.ts';
import { readSample } from './sample/files.ts';

// In points, of which 72 make an inch.
const MARGIN = 56;
export const WIDTH = 483;
const BOTTOM = 842 - MARGIN;

/** The typeface goes into the file, so that the paper looks the same on every phone. */
const typeface = (style: string): string =>
  createRequire(import.meta.url).resolve(`pdfjs-dist/standard_fonts/LiberationSans-${style}.ttf`);

const regular = typeface('Regular');
export const bold = typeface('Bold');

export type Cell = [text: unknown, width: number, align?: 'right'];

/** The company's letter paper, an A4 that is written from top to bottom. */
export class Paper {
  private constructor(private readonly pdf: PDFKit.PDFDocument) {}

  static async titled(title: string): Promise<Paper> {
    // Only who asks for a paper waits for its library.
    const { default: Pdf } = await import('pdfkit');
    const pdf = new Pdf({ size: 'A4', margin: MARGIN, info: { Title: title } });
    pdf.image(readSample('logo.png'), MARGIN - 4, MARGIN - 8, { width: 150 });
    const { address, businessnumber, emergencyPhone, licence } = company.variables;
    const sender = [company.name, address, emergencyPhone, `ABN ${businessnumber}`, licence];
    pdf.font(regular, 9).fillColor('#55606a').text(sender.join('\n'), { align: 'right' });
    pdf.font(bold, 20).fillColor(`#${company.colour}`).text(title, MARGIN, 150).moveDown(0.5);
    pdf.fontSize(10).fillColor('black').lineWidth(0.5);
    return new Paper(pdf);
  }

  /** Nothing for an empty text. */
  paragraph(text: unknown, font = regular): void {
    if (text) this.pdf.font(font).text(String(text)).moveDown();
  }

  /** Texts side by side. */
  row(cells: Cell[], font = regular): void {
    const { pdf } = this;
    pdf.font(font);
    const heights = cells.map(([text, width]) => pdf.heightOfString(String(text), { width }));
    const height = Math.max(...heights);
    if (pdf.y + height > BOTTOM) pdf.addPage();
    const top = pdf.y;
    let left = MARGIN;
    for (const [text, width, align] of cells) {
      pdf.text(String(text), left, top, { width, align });
      left += width;
    }
    pdf.x = MARGIN;
    pdf.y = top + height + 5;
  }

  rule(): void {
    const { pdf } = this;
    pdf.moveTo(MARGIN, pdf.y).lineTo(MARGIN + WIDTH, pdf.y);
    pdf.stroke('#d5d5d5').y += 7;
  }

  gap(): void {
    this.pdf.moveDown();
  }

  async finished(): Promise<Uint8Array<ArrayBuffer>> {
    this.pdf.end();
    return new Uint8Array(await buffer(this.pdf));
  }
}
