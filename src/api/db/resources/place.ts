import type { Id } from '../../../core/values';
import { callBack } from '../../base/callbacks';
import { log_error } from '../../base/log-error';
import { exists } from '../../file-tree/data-files';
import { paths } from '../../file-tree/paths';
import { companyOf, documentWith, fileNameOf } from './document';

/** Where a document can be had: its file on the device, else its address on the server. */
interface DocumentPlace {
  file?: File;
  /** Missing when the company has no such document. */
  url?: string;
}

interface PlaceFinder<Key> {
  promise(key: Key, companyID?: Id): Promise<DocumentPlace>;
  /** Only a document that is on the device is a success. */
  query(
    key: Key,
    success: (file: File) => void,
    fail?: (url?: string) => void,
    companyID?: Id,
  ): void;
}

export function placeFinder<Key extends Id>(column: 'id' | 'name'): PlaceFinder<Key> {
  const find = async (key: Key, companyID?: Id): Promise<DocumentPlace> => {
    const company = companyOf(companyID);
    const document = await documentWith(column, key, company);
    if (!document || Number(document.downloaded) === 0) return { url: document?.url };
    const file = await exists(paths.dir.resource(company), fileNameOf(document));
    return { file, url: document.url };
  };
  return {
    promise: find,
    query(key, success, fail = () => {}, companyID) {
      const missing = (error: unknown): void => {
        log_error(error);
        fail();
      };
      const tell = ({ file, url }: DocumentPlace): void => (file ? success(file) : fail(url));
      void callBack(find(key, companyID), tell, missing);
    },
  };
}
