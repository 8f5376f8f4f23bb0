import type { AccountsDocument } from '../../api/network/catalogue/accounts';

interface StoredSignature {
  /** Its place among the document's signatures. */
  key: string;
  strokes: unknown;
  name: string;
  /** As text, in whatever form it was written. */
  date: string;
}

/** The signatures of a document, without those whose strokes can't be read. */
export function signaturesOf({ signatures }: Partial<AccountsDocument>): StoredSignature[] {
  return Object.entries(signatures || {}).flatMap(([key, { data, name, date }]) => {
    try {
      const strokes: unknown = JSON.parse(data);
      return [{ key, strokes, name: name ?? '', date: String(date ?? '') }];
    } catch {
      return [];
    }
  });
}
