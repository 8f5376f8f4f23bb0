import { randomUUID } from 'node:crypto';
import { otherSpelling } from './other-spelling.ts';
import { RealtimeHub } from './realtime-hub.ts';
import { Repeats } from './repeats.ts';
import { type SampleData, sampleData } from './sample/index.ts';
import { ScriptedReplies } from './scripted-replies.ts';
import type { Fields, SampleCompany, StoredFile } from './types.ts';

/** One request as it arrived. Static files count as type "file" with their path as `post`. */
export interface LoggedRequest {
  type: string;
  post: string;
  fields: Fields;
  /** The body as it was sent, for the order and encoding of the fields. */
  body: string;
  /** How often the browser has sent it again by itself. */
  repeats?: number;
}

/** "large" has thousands of jobs and clients, "other" spells its replies as other servers do. */
export const companyKinds = ['usual', 'large', 'other'] as const;
export type CompanyKind = (typeof companyKinds)[number];

/** One copy of the sample company with all that a test wants to look at afterwards. */
export class CompanyCopy implements SampleCompany {
  readonly data: SampleData;
  readonly sid: string = randomUUID();
  readonly requests: LoggedRequest[] = [];
  readonly scripted = new ScriptedReplies();
  readonly repeats = new Repeats();
  readonly stored: StoredFile[] = [];
  readonly hub = new RealtimeHub(this);
  /** Names of the files for which an upload address was handed out, by the address's signature. */
  readonly uploadNames = new Map<string, string>();

  constructor(
    readonly address: string,
    private readonly storageAddress: string,
    kind: CompanyKind,
  ) {
    this.data = sampleData(kind === 'large');
    if (kind === 'other') this.spelled = otherSpelling;
  }

  /** A reply in this company's spelling. */
  spelled = (reply: unknown): unknown => reply;

  uploadAddress(name: string): string {
    const signature = randomUUID();
    this.uploadNames.set(signature, name);
    return `${this.storageAddress}${signature}/${encodeURIComponent(name)}`;
  }
}
