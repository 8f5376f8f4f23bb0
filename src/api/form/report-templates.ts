const MARKER = '===REPORT===';

interface ReportTemplate {
  title: string;
  text: string;
}

/** The templates in the server's reply. Each begins with a marker and its title on a line. */
export function readReportTemplates(reply: string): ReportTemplate[] {
  const [, ...templates] = reply.split(MARKER);
  return templates.map((template) => {
    const [title = ''] = template.split(/\r?\n/, 1);
    const text = template.slice(title.length).replace(/^\r?\n/, '');
    return { title, text };
  });
}

/** Stands for a title without a character. */
const UNTITLED = '%';

/** The name of the file that holds a template. Titles are people's words: "Quote 3/4", "..". */
export function reportFileName(title: string): string {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: no file system takes them all
  return title.replace(/[%/\\\x00-\x1f\x7f]|^\./g, percentCode) || UNTITLED;
}

/** The title of the template that a file holds. */
export const reportTitle = (fileName: string): string =>
  fileName === UNTITLED
    ? ''
    : fileName.replace(/%([0-9A-F]{2})/g, (_code, digits) =>
        String.fromCharCode(Number.parseInt(digits, 16)),
      );

const percentCode = (character: string): string =>
  `%${character.charCodeAt(0).toString(16).toUpperCase().padStart(2, '0')}`;
