import type { SampleData } from './sample/index.ts';

/** A command's fields, with bracketed names decoded into nested records and lists. Values are text. */
export type Fields = Record<string, unknown>;

/** Answers one command with its reply record; a reply with `error` refuses it. */
export type Command = (fields: Fields, company: SampleCompany) => unknown;

/** Commands by `post`. */
export type Family = Record<string, Command>;

/** One file that arrived at a signed storage address. */
export interface StoredFile {
  /** The name that the signed address was asked for. */
  name: string;
  method: string;
  contentType: string;
  /** What a form-encoded upload sent beside the file. */
  fields: Fields;
  content: Blob;
}

/** One copy of the sample company. Commands read and change `data`; nobody else sees the change. */
export interface SampleCompany {
  /** Where the app reaches this copy, ending in "/". */
  address: string;
  data: SampleData;
  sid: string;
  /** A storage address that takes one file of this name, as upload slots hand it out. */
  uploadAddress(name: string): string;
  stored: StoredFile[];
}
