const contentTypes: Record<string, string> = {
  mp3: 'audio/mpeg',
  mpga: 'audio/mpeg',
  mp2: 'audio/mpeg',
  mp2a: 'audio/mpeg',
  m3a: 'audio/mpeg',
  png: 'image/png',
  heic: 'image/heic',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  jpe: 'image/jpeg',
  gif: 'image/gif',
  pdf: 'application/pdf',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  rtf: 'application/rtf',
  txt: 'text/plain',
  csv: 'text/csv',
  xls: 'application/vnd.ms-excel',
  doc: 'application/msword',
  dot: 'application/msword',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
};

/** The text after the last "." of a file's name, in lower case; "" for a name without one. */
export const extensionOf = (name: string): string =>
  /\.([^./]*)$/.exec(name)?.[1]?.toLowerCase() ?? '';

/** The type under which a file of this extension is handed to another program. */
export const contentTypeOf = (extension: string): string =>
  contentTypes[extension] ?? 'application/*';
