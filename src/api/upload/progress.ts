import { generateGuid } from '../../core/text';
import type { TransferProgress } from '../../platform/transfer';

/** How far an upload is, in words and numbers. */
export interface UploadProgress {
  /** Markup of our own making: line breaks and small print. */
  text: string;
  /** Whether bytes move, or the server is at work before or after. */
  phase: 'upload' | 'request';
  guid?: string;
  /** The rest comes only while bytes move; numbers in texts have two decimals. */
  percentage?: string;
  /** How long it will take, as part of `text`. */
  time?: string;
  sentBytes?: number;
  totalBytes?: number;
  sentMb?: string;
}

const MEGABYTE = 1024 * 1024;
const megabytes = (bytes: number): string => (bytes / MEGABYTE).toFixed(2);

/** Puts the reports of one transfer into words, with the time left at the pace of the last second. */
export class ProgressTeller {
  private readonly guid = generateGuid();
  private readonly clock = setInterval(() => this.measurePace(), 1000);
  private sent = 0;
  private total = 0;
  private sentBefore = 0;
  private time = '';

  constructor(private readonly onUpdate: (progress: UploadProgress) => void) {}

  moved({ lengthComputable, loaded, total }: TransferProgress): void {
    if (!lengthComputable) return;
    this.sent = loaded;
    this.total = total;
    const percentage = ((loaded / total) * 100).toFixed(2);
    const sentMb = megabytes(loaded);
    this.onUpdate({
      text: `Uploading file ${percentage}% <small>(${sentMb}mb out of ${megabytes(total)}mb)</small>${this.time}`,
      phase: 'upload',
      guid: this.guid,
      percentage,
      time: this.time,
      sentBytes: loaded,
      totalBytes: total,
      sentMb,
    });
  }

  arrived(): void {
    this.onUpdate({ text: 'Processing...', phase: 'request', guid: this.guid });
  }

  end(): void {
    clearInterval(this.clock);
  }

  private measurePace(): void {
    this.time = timeLeft(this.total - this.sent, this.sent - this.sentBefore);
    this.sentBefore = this.sent;
  }
}

export function timeLeft(bytes: number, bytesPerSecond: number): string {
  if (bytesPerSecond === 0) return '<br /> computing...';
  const seconds = Math.floor(bytes / bytesPerSecond);
  const parts = [
    [Math.floor(seconds / 3600), 'hours'],
    [Math.floor(seconds / 60) % 60, 'mins'],
    [seconds % 60, 'secs'],
  ];
  const told = parts.filter(([count]) => count !== 0).map(([count, unit]) => `${count} ${unit} `);
  return `<br />Time Remaining: ${told.join('')} ( ${Math.round(bytesPerSecond / 1024)} KB/s)`;
}
