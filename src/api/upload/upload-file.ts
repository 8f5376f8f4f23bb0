import { STORAGE_ADDRESS } from '../../deployment';
import { digest } from '../../platform/digest';
import { refuseLost } from '../../platform/files/held-file';
import type { FilePath } from '../../platform/files/path';
import { type TransferProgress, upload } from '../../platform/transfer';
import { steadyFile } from '../file-tree/data-files';
import { SERVER_PROBLEM } from '../network/errors';
import { encodeForm } from '../network/form-encoding';
import { header } from '../network/gateway';
import { isCompanyServer } from '../network/server-address';
import { transfers } from './abort';
import { ProgressTeller, type UploadProgress } from './progress';

/** What goes with a file. `headers` among it take the place of the request's own. */
export type UploadFields = Record<string, unknown> & { headers?: Record<string, string> };

export type UploadReply = Record<string, unknown>;

/** The server's refusing answer, or our own words with what lies behind them. */
interface UploadFailure {
  error: unknown;
  errObject?: unknown;
}

interface UploadFileOptions {
  verb?: string;
  /** Ends the upload, which then fails with the signal's reason. */
  signal?: AbortSignal;
  onUpdate?: (progress: UploadProgress) => void;
}

const FILE_TYPE = 'application/octet-stream';

/**
 * Sends a file to a storage address or to the company server. The record of fields is completed in
 * place with the file's digest and size: callers send it on as the command that tells the server
 * what has arrived. Rejects with an `UploadFailure`.
 */
export async function uploadFile(
  address: string,
  fields: UploadFields,
  file: File | FilePath,
  options: UploadFileOptions = {},
): Promise<UploadReply> {
  const { status, body } = await send(address, fields, file, options).catch((error) => {
    options.signal?.throwIfAborted();
    throw failureOf(error);
  });
  const reply = address.startsWith(STORAGE_ADDRESS) ? {} : replyIn(body);
  if (reply.error) throw { ...reply, status };
  return reply;
}

function failureOf(error: unknown): UploadFailure {
  if (!transfers.aborted) return { error: 'Failed to upload, please try again.', errObject: error };
  transfers.aborted = false;
  return { error: 'Upload aborted.' };
}

async function send(
  address: string,
  fields: UploadFields,
  source: File | FilePath,
  { verb = 'PUT', signal, onUpdate = () => {} }: UploadFileOptions,
): Promise<{ status: number; body: string }> {
  // Before the first wait: by then somebody else may have signed in.
  header(Object.assign(fields, { _mobile: true, _ajax: true }));
  const file = typeof source === 'string' ? await steadyFile(source) : source;
  Object.assign(fields, { md5check: await digest('md5', file), byteSize: file.size });
  await refuseLost(file);

  const isPlain = verb === 'PUT';
  const { headers = isPlain ? { 'Content-Type': FILE_TYPE } : {}, ...sent } = fields;
  const teller = new ProgressTeller(onUpdate);
  const stop = new AbortController();
  transfers.uploadFileTransfer = stop;
  const onProgress = (progress: TransferProgress): void => {
    if (transfers.aborted) stop.abort();
    else teller.moved(progress);
  };
  try {
    const content = isPlain ? file : formOf(isCompanyServer(address) ? sent : unsigned(sent), file);
    const answer = await upload(address, content, {
      verb,
      headers,
      signal: AbortSignal.any([stop.signal, ...(signal ? [signal] : [])]),
      onProgress,
    });
    teller.arrived();
    return answer;
  } finally {
    teller.end();
    if (transfers.uploadFileTransfer === stop) transfers.uploadFileTransfer = null;
  }
}

function formOf(fields: object, file: File): FormData {
  const form = new FormData();
  for (const [name, value] of new URLSearchParams(encodeForm(fields))) form.append(name, value);
  // Storage services read no field behind the file.
  form.append('file', file.slice(0, file.size, FILE_TYPE), file.name);
  return form;
}

/** Only the company server gets to see who sends. */
function unsigned({ username, password, token, sid, ...fields }: UploadFields): object {
  return fields;
}

/** The answer may come percent-encoded. Storage has nothing to say; what can't be read is an error. */
function replyIn(answer: string): UploadReply {
  if (answer === '') return {};
  for (const read of [JSON.parse, (text: string) => JSON.parse(decodeURIComponent(text))]) {
    try {
      return read(answer) ?? { error: SERVER_PROBLEM };
    } catch {}
  }
  return { error: answer };
}
