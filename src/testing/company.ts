import type { LoggedRequest } from '../../company-server/company-copy';
import type { ScriptedReply } from '../../company-server/scripted-replies';
import type { StoredFile } from '../../company-server/types';
import { myNS } from '../namespace';

/**
 * A copy of the sample company of the caller's own. Static files count as type "file" with their
 * path as `post` ("form/4120/7/"), reads of single records likewise as type "api", uploads to signed
 * addresses as type "storage" with the file's name.
 */
export interface TestCompany {
  address: string;
  /** Scripts the next answer to a command; several queue up. */
  reply(type: string, post: string, reply: ScriptedReply): Promise<void>;
  /** Lets the answers go that were scripted with `held`: all of them, one family's or one command's. */
  release(type?: string, post?: string): Promise<void>;
  /**
   * What arrived, in order: all of it, one family or one command. Reports of errors come late, maybe from
   * the test before, so only who names "submitError" gets them.
   */
  requests(type?: string, post?: string): Promise<LoggedRequest[]>;
  /** The files that reached the signed storage. */
  stored(): Promise<StoredFile[]>;
}

/** Opens a copy of the sample company and makes it the app's server. */
export async function sampleCompany({ large = false } = {}): Promise<TestCompany> {
  const id = `${large ? 'large-' : ''}${crypto.randomUUID()}`;
  const address = new URL(`/company-server/${id}/`, location.origin).href;
  const desk = async (path: string, init?: RequestInit): Promise<Response> => {
    const response = await fetch(`${address}~/${path}`, init);
    if (!response.ok) throw new Error(`${path}: ${await response.text()}`);
    return response;
  };
  myNS.config = { ...myNS.config, server: address };

  return {
    address,
    async reply(type, post, reply) {
      await desk('reply', { method: 'POST', body: JSON.stringify({ type, post, reply }) });
    },
    async release(type, post) {
      await desk('release', { method: 'POST', body: JSON.stringify({ type, post }) });
    },
    async requests(type, post) {
      const wanted = Object.entries({ type, post }).filter(([, value]) => value !== undefined);
      const arrived = await desk(`requests?${new URLSearchParams(wanted as string[][])}`);
      const requests: LoggedRequest[] = await arrived.json();
      return requests.filter(({ fields }) => post || fields.post !== 'submitError');
    },
    async stored() {
      const files: Omit<StoredFile, 'content'>[] = await (await desk('stored')).json();
      return Promise.all(
        files.map(async (file, index) => ({
          ...file,
          content: await (await desk(`stored/${index}`)).blob(),
        })),
      );
    },
  };
}
